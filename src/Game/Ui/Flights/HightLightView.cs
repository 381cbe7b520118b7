namespace Beaconry.Ui;

/// <summary>A balance on the screen, for coins or gems that fly to it.</summary>
public sealed class HightLightView
{
    /// <summary>Where the highlighted object belongs.</summary>
    public Node? parentObj;

    /// <summary>Where flights land.</summary>
    public Node? positionObj;

    /// <summary>What is lifted above a dark mask meanwhile.</summary>
    public Node? hightLightObj;
}
