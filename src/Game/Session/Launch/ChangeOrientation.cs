/*
 * A SCREEN_CHANGE event starts the Change routine, which covers the screen, turns it and waits;
 * events that come meanwhile only overwrite nextPortrait, which the routine reads again after each
 * wait. curPortrait holds the orientation last applied, and Turn carries it to the host and the
 * canvas.
 */
using System.Collections;
using System.Numerics;

namespace Beaconry.Session;

/// <summary>Turns the screen for upright machines and back. What is asked for during a turn is done after it.</summary>
public sealed class ChangeOrientation : Meditor
{
    /// <summary>Lies over everything while the screen turns.</summary>
    public Node coverMask = null!;
    public float matchWidthOrHeightL = 0.43f;
    public float matchWidthOrHeightP = 0.6f;

    readonly Wait wait = new(0.5f);
    bool curPortrait, nextPortrait, isChanging;

    protected override void OnCreated()
    {
        coverMask.Active = false;
        GlobalDispatcher.AddListener<bool>(EventName.SCREEN_CHANGE, OnScreenChange);
    }

    protected override void OnDestroyed() => GlobalDispatcher.RmvListener<bool>(EventName.SCREEN_CHANGE, OnScreenChange);

    void OnScreenChange(bool portrait)
    {
        if (isChanging)
            nextPortrait = portrait;
        else if (portrait != curPortrait)
            StartRoutine(Change(portrait));
    }

    IEnumerator Change(bool portrait)
    {
        isChanging = true;
        coverMask.Active = true;
        nextPortrait = portrait;
        // From false, a wish for true turns once; if false arrives during the wait, it turns back
        // and waits again before the cover goes.
        while (nextPortrait != curPortrait)
        {
            curPortrait = nextPortrait;
            Turn();
            yield return wait;
        }
        coverMask.Active = false;
        isChanging = false;
    }

    /// <summary>At once, without the cover.</summary>
    public void OnForceChange(bool portrait)
    {
        if (portrait == curPortrait)
            return;
        // Both are set so that a routine still waiting finds them equal and does not turn the
        // screen back.
        curPortrait = nextPortrait = portrait;
        Turn();
    }

    void Turn()
    {
        // Sorting the two sides makes the result independent of the present orientation: 1920 by
        // 1080 becomes 1080 by 1920 upright.
        Canvas canvas = GameCenter.UIManager.canvasScaler;
        (float smaller, float larger) = (MathF.Min(canvas.Reference.X, canvas.Reference.Y), MathF.Max(canvas.Reference.X, canvas.Reference.Y));
        Game.Host.Portrait = curPortrait;
        canvas.Reference = curPortrait ? new Vector2(smaller, larger) : new Vector2(larger, smaller);
        canvas.Match = curPortrait ? matchWidthOrHeightP : matchWidthOrHeightL;
    }
}
