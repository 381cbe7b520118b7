namespace Beaconry.Ui;

/// <summary>Shows one of its children at a time.</summary>
public sealed class OneChildShow : Component
{
    /// <summary>The one that is shown, counted from 1.</summary>
    public int showIndex = 1;

    /// <summary>A number that no child has hides all.</summary>
    public void ShowChildSibling(int sibling)
    {
        showIndex = sibling;
        for (int i = 0; i < Node.Children.Count; i++)
            Node.Children[i].Active = i + 1 == sibling;
    }
}
