using System.Numerics;

namespace Beaconry.Ui;

/// <summary>
/// How a button feels: it gives way under the press and springs back with a knock.
/// One that is switched off shakes its head.
/// </summary>
public sealed class PressFeel : Component, IPointerTarget
{
    /// <summary>One of the common sounds, or none for a button whose owner plays its own.</summary>
    public string sound = "";

    /// <summary>What lies on the button and sinks with it.</summary>
    public Node? face;
    public float sink = 8;

    Vector3 rest;
    Tween sizing, shaking;
    bool isDown;

    public bool Takes(PointerKind kind) => kind is PointerKind.Down or PointerKind.Up;

    public void Take(PointerKind kind, PointerData data)
    {
        bool usable = Node.Get<GameButton>() is not { enable: false };
        if (kind == PointerKind.Up)
            SpringBack();
        else if (usable)
            GiveWay();
        else
            Refuse();
    }

    void GiveWay()
    {
        if (!sizing.IsActive)
            rest = Node.Scale;
        sizing.Kill();
        sizing = Tween.To(Node, Props.Scale, rest * 0.95f, 0.05f);
        Sink(true);
        if (sound != "")
            GameCenter.CommonAudio.PlayEffect(sound);
    }

    void SpringBack()
    {
        if (!isDown)
            return;
        Sink(false);
        sizing.Kill();
        sizing = Tween.Sequence()
            .Then(Tween.To(Node, Props.Scale, rest * 1.04f, 0.1f))
            .Then(Tween.To(Node, Props.Scale, rest, 0.1f));
    }

    // Hidden in the middle of a press, it comes back as it was before.
    protected override void OnDisabled()
    {
        if (!isDown && !sizing.IsActive)
            return;
        Sink(false);
        sizing.Kill();
        Node.Scale = rest;
    }

    void Sink(bool down)
    {
        if (isDown == down)
            return;
        isDown = down;
        face?.LocalPosition += new Vector3(0, down ? -sink : sink, 0);
    }

    void Refuse()
    {
        if (shaking.IsActive)
            return;
        shaking = Tween.Punch(Node, new(6, 0, 0), 0.25f);
        GameCenter.CommonAudio.PlayEffect("Refuse");
    }
}
