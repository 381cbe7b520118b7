/*
 * Fades between two displays in one place, the percentage of the way to the next level and the
 * level number. OnEnabled sets a known start and runs Alternate, a routine that goes round until
 * isFadeOut is set. A new level, or the end of a screen fade, restarts it through Begin with the
 * level first. Gained experience only updates the percentage and leaves the rhythm alone.
 */
using System.Collections;
using System.Globalization;
using Beaconry.Ui;

namespace Beaconry.Metagame;

/// <summary>Shows the way to the next level and the level itself in turn.</summary>
public sealed class ShowExpOrLevel : Component
{
    const float FadeSeconds = 0.5f;

    public Fader exp = null!, levelTxt = null!;
    public Label level = null!;
    public Label? expTxt;

    /// <summary>Shows the percentage.</summary>
    public TextRolling? rolling;
    public float xpDuration = 2, levelDuration = 5;

    readonly Subscriptions heard = new();
    Routine? alternation;
    Tween tween;
    bool isFadeOut;

    static PlayerService Player => Services.playerService;

    protected override void OnEnabled()
    {
        (exp.Alpha, exp.Node.Active) = (1, true);
        (levelTxt.Alpha, levelTxt.Node.Active) = (0, false);
        ShowLevel();
        ShowExp();
        heard.App(EventName.GET_EXP, ShowExp);
        heard.App(EventName.LEVEL_UP, OnLevelUp);
        heard.App(EventName.UI_FADE_OUT_START, OnFadeOut);
        heard.App(EventName.UI_FADE_IN_COMP, OnFadeIn);
        isFadeOut = false;
        Begin(0);
    }

    protected override void OnDisabled()
    {
        heard.End();
        alternation?.Stop();
    }

    void ShowLevel() => level.Text = Player.Level.ToString(CultureInfo.InvariantCulture);

    void ShowExp()
    {
        // The share of the current level, cut to a whole number: with MinExp 1000, SteppingExp 400
        // and Exp 1100 it rolls to 25. The check of SteppingExp keeps the division from a zero.
        if (expTxt != null && rolling != null && Player.LevelMap.TryGetValue(Player.Level, out LevelConf conf) && conf.SteppingExp > 0)
            rolling.RollTo((int)((Player.Exp - conf.MinExp) / (double)conf.SteppingExp * 100), 0.1f);
    }

    void OnLevelUp()
    {
        ShowLevel();
        Begin(1);
    }

    void OnFadeOut(bool isTop)
    {
        if (!isTop)
            return;
        tween.Kill();
        isFadeOut = true;
    }

    void OnFadeIn(bool isTop)
    {
        if (!isTop)
            return;
        isFadeOut = false;
        Begin(1);
    }

    void Begin(int step)
    {
        // Two routines at once would fade the same displays against each other, so the old one
        // ends first.
        alternation?.Stop();
        alternation = StartRoutine(Alternate(step));
    }

    /// <param name="step">Odd ones show the level, even ones the way to the next.</param>
    IEnumerator Alternate(int step)
    {
        for (; !isFadeOut; step++)
        {
            bool toLevel = step % 2 == 1;
            (Fader leaving, Fader coming) = toLevel ? (exp, levelTxt) : (levelTxt, exp);
            tween = Tween.To(leaving, Props.Fade, 0f, FadeSeconds);
            yield return new Wait(FadeSeconds);
            leaving.Node.Active = false;
            coming.Node.Active = true;
            tween = Tween.To(coming, Props.Fade, 1f, FadeSeconds);
            // The wait covers the fade-in and the rest after it: with the default times 5.5
            // seconds for the level, 2.5 for the percentage.
            yield return new Wait(FadeSeconds + (toLevel ? levelDuration : xpDuration));
        }
    }
}
