using Beaconry.Slots.Runtime;

namespace Beaconry.Slots;

/// <summary>Fades everything that shows below an object in or out.</summary>
public sealed class FadeGraphics : GraphAction<StageController>
{
    [Needed] public Node root = null!;

    /// <summary>In from nothing; otherwise out from full.</summary>
    public bool fade;

    /// <summary>Where it ends; below 0 all the way.</summary>
    public float fadeValue = -1;
    public float duration;
    public bool waitForComplete;

    readonly List<Graphic> graphics = [];
    Tween tween;

    protected override void OnExecute()
    {
        tween.Kill();
        graphics.Clear();
        root.GetAllBelow(graphics);
        float start = fade ? 0 : 1;
        float end = fadeValue >= 0 ? fadeValue : 1 - start;
        Show(start);
        tween = Tween.Run(duration, share => Show(start + (end - start) * (float)share)).For(root);
        if (waitForComplete)
            tween.OnDone(() => EndAction());
        else
            EndAction();
    }

    void Show(float alpha)
    {
        foreach (Graphic graphic in graphics)
            graphic.Alpha = alpha;
    }
}
