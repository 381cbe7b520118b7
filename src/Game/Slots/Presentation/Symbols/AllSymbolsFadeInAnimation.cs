/*
 * Sets graphics to a starting alpha and tweens them to the final one, all with the same delay and
 * duration. OnExecute collects the symbols from the view's reel layers and the extras from its
 * fields, and FadeIn starts one tween for each. The first symbol's tween alone ends the task,
 * through EndRun.
 */
using Beaconry.Slots.Runtime;

namespace Beaconry.Slots;

/// <summary>All symbols of the stage, and what else is named, appear slowly.</summary>
public sealed class AllSymbolsFadeInAnimation : GraphAction<StageController>
{
    public float From;
    public float To = 1;
    public float Duration = 1;
    public float Delay = 1;
    public List<Graphic> ExtraGraphics = [];
    public List<Node> ExtraGameObjects = [];

    protected override void OnExecute()
    {
        List<ReelMatrix> layers = [];
        Agent.view.GetAllBelow(layers, inactiveToo: true);
        List<Graphic> symbols = ActiveBelow(layers.Select(layer => layer.Node));
        int run = RunNumber;
        for (int i = 0; i < symbols.Count; i++)
        {
            Tween fade = FadeIn(symbols[i]);
            // One callback is enough because the tweens run in step: with the defaults they are
            // done after 1 + 1 = 2 seconds.
            if (i == 0)
                fade.OnDone(() => EndRun(run));
        }
        foreach (Graphic graphic in ExtraGraphics.Concat(ActiveBelow(ExtraGameObjects)))
            FadeIn(graphic);
    }

    void EndRun(int run)
    {
        // A tween left from an earlier run must not end the present one.
        if (run == RunNumber)
            EndAction();
    }

    Tween FadeIn(Graphic graphic)
    {
        // Set before the delay starts, so the graphic already stands at From while it waits.
        graphic.Alpha = From;
        return Tween.To(graphic, Props.Alpha, To, Duration).Delay(Delay);
    }

    static List<Graphic> ActiveBelow(IEnumerable<Node> nodes)
    {
        List<Graphic> all = [], below = [];
        foreach (Node node in nodes)
        {
            below.Clear();
            node.GetAllBelow(below);
            all.AddRange(below);
        }
        return all;
    }
}
