/*
 * Moves a group of objects by one common offset for the length of a tween, then returns them to
 * where they stood. Shake records the world positions in originPosList, the tween adds its offset
 * to them, and PutBack restores and empties the list before callback runs. With no objects or no
 * settings nothing starts and callback is not called.
 */
using System.Numerics;

namespace Beaconry.Slots.Runtime;

/// <summary>Shakes the machine's picture.</summary>
public sealed class ShakeController : Component
{
    public List<Node> shakeObjs = [];
    public ShakeSettings? shakeSettings;

    /// <summary>When a shake has ended.</summary>
    public Action? callback;

    readonly List<Vector3> originPosList = [];
    Tween tweener;

    public void Shake() => Shake(shakeSettings);

    public void Shake(ShakeSettings? settings)
    {
        if (shakeObjs.Count == 0 || settings == null)
            return;
        // A shake that is still on would leave the objects where this one finds them.
        tweener.Finish();
        originPosList.AddRange(shakeObjs.ConvertAll(shaken => shaken.WorldPosition));
        int seed = Game.Dice.Int(1, int.MaxValue);
        // Swings grow with the duration, cut to a whole number and at least 1: vibrato 10 over
        // 0.25 gives 2.
        int swings = Math.Max(1, (int)(settings.vibrato * settings.duration));
        tweener = Tween.Run(settings.duration, share =>
        {
            Vector3 offset = Shapes.Shake(share, new(settings.strength, settings.strength, 0), swings, settings.randomness, seed);
            for (int i = 0; i < originPosList.Count; i++)
                shakeObjs[i].WorldPosition = originPosList[i] + offset;
        }).Ease(settings.ease).For(this).OnDone(() =>
        {
            PutBack();
            callback?.Invoke();
        });
    }

    void PutBack()
    {
        for (int i = 0; i < originPosList.Count; i++)
            shakeObjs[i].WorldPosition = originPosList[i];
        originPosList.Clear();
    }
}
