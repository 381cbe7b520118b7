using System.Collections;
using System.Numerics;

namespace Beaconry.Session;

/// <summary>
/// The first screen of the game, and the one to which each new session returns: logo, tips, how far the start is, and
/// the login in it. It goes when the lobby is ready.
/// </summary>
public sealed class PreloadingWindow : Meditor
{
    /// <summary>A quick start still shows the whole entry of the logo, a quick new session that there is one.</summary>
    const float EntrySeconds = 1.7f, ReturnSeconds = 1;

    const float TipSeconds = 0.15f;

    public LoginDialog login = null!;

    /// <summary>The logo.</summary>
    public SkeletonView anim = null!;
    public string introAnimName = "", loopAnimName = "";

    /// <summary>Shows the tips.</summary>
    public Label progressTxt = null!;
    public Label versionTxt = null!;

    /// <summary>All that comes after the logo.</summary>
    public Fader partsCanvasGroup = null!;
    public string[] descriptions = [];

    /// <summary>Fills from the first to the second width.</summary>
    public Node progressBar = null!;
    public Vector2 barWidth;
    public Fader whole = null!;

    /// <summary>Takes the logo away with its clip "leave", and brings it back with "return".</summary>
    public ClipPlayer curtain = null!;

    /// <summary>Sounds with the logo's entry.</summary>
    public Speaker greeting = null!;

    readonly Wait wait = new(2);
    int curDesIdx = -1;
    float reached;
    double entryEnds;
    bool hasOpened;
    Tween leaving;

    /// <summary>Shown and not closed since. It may still be seen leaving.</summary>
    public static bool isOpened => Self is { hasOpened: true };
    public static bool IsSeen => Self is { Node.Active: true };

    /// <summary>Little of what lies behind it can be seen yet.</summary>
    public static bool Covers => Self is { Node.Active: true, whole.Alpha: > 0.4f };

    public static PreloadingWindow? Self => Live<PreloadingWindow>.One.IfAlive();

    protected override void OnCreated()
    {
        Live<PreloadingWindow>.One = this;
        versionTxt.Text = Game.Host.Version;
        Node.Active = false;
    }

    /// <param name="launch">With the logo's entry: the game has just started.</param>
    public static void Show(bool launch) => Self?.Open(launch);

    /// <param name="checkAutoLogin">Logs in by itself where that is possible; otherwise the player chooses how.</param>
    public static void ShowLogin(bool checkAutoLogin)
    {
        if (Self is not { } window)
            return;
        if (checkAutoLogin)
            window.login.CheckAutoLogin();
        else
            window.login.Show();
    }

    /// <summary>The start has come so far, from 0 to 1.</summary>
    public static void Reach(float share)
    {
        if (Self is { } window)
            window.reached = share;
    }

    public static void Close() => Self?.Leave();

    void Open(bool launch)
    {
        bool isHere = isOpened;
        hasOpened = true;
        leaving.Kill();
        whole.Alpha = 1;
        Node.Active = true;
        login.Hide();
        reached = launch ? 0.1f : 0.6f;
        entryEnds = Game.Clock.Time + (launch ? EntrySeconds : ReturnSeconds);
        progressBar.Size = progressBar.Size with { X = barWidth.X };
        if (!launch)
        {
            if (!isHere)
                curtain.Play("return");
            anim.Play(loopAnimName, loop: true);
            StartRoutine(ChangeTips(0));
            return;
        }
        whole.Alpha = 0;
        Tween.To(whole, Props.Fade, 1f, 0.3f);
        greeting.Play();
        anim.Play(introAnimName);
        anim.Queue(loopAnimName, loop: true);
        partsCanvasGroup.Alpha = 0;
        Tween.To(partsCanvasGroup, Props.Fade, 1f, 0.5f).Delay(0.3f);
        progressTxt.Text = descriptions[0];
        StartRoutine(ChangeTips(1));
    }

    IEnumerator ChangeTips(float after)
    {
        if (after > 0)
            yield return new Wait(after);
        while (true)
        {
            curDesIdx = (curDesIdx + 1) % descriptions.Length;
            Tween.To(progressTxt, Props.Alpha, 0f, TipSeconds).OnDone(() =>
            {
                progressTxt.Text = descriptions[curDesIdx];
                Tween.To(progressTxt, Props.Alpha, 1f, TipSeconds);
            });
            yield return wait;
        }
    }

    protected override void OnFrame()
    {
        float target = float.Lerp(barWidth.X, barWidth.Y, reached), width = progressBar.Size.X;
        progressBar.Size = progressBar.Size with { X = float.Lerp(width, target, 1 - MathF.Exp(-5 * Game.Clock.Delta)) };
    }

    void Leave()
    {
        if (!isOpened)
            return;
        hasOpened = false;
        login.Hide();
        reached = 1;
        float rest = (float)Math.Max(0, entryEnds - Game.Clock.Time);
        leaving = Tween.Sequence()
            .Then(Tween.After(rest, () => curtain.Play("leave")))
            .Then(Tween.To(whole, Props.Fade, 0f, 0.2f).Delay(curtain.Length("leave") - 0.1f))
            .OnDone(() => Node.Active = false);
    }
}
