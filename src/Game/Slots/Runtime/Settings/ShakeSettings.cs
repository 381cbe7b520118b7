/*
 * Carries the values of one shake and its optional sound, without logic or checks.
 */
using Beaconry.Ui;

namespace Beaconry.Slots.Runtime;

public sealed class ShakeSettings
{
    public float duration;
    public float strength;

    /// <summary>Changes of direction per second.</summary>
    public int vibrato;
    public float randomness;
    public Ease ease;
    public Audio? shakeAudio;
}
