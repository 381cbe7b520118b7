/*
 * Holds plain timing values for falling reels; the default start delays grow by 0.2, so the sixth
 * reel starts 1 second after the first.
 */
namespace Beaconry.Slots.Runtime;

/// <summary>Reels whose symbols fall out and in.</summary>
public sealed class TumblerSettings
{
    public List<float> reelStartDelay = [0, 0.2f, 0.4f, 0.6f, 0.8f, 1];
    public float segmentDelay = 0.2f;
    public float fallingDuration = 0.4f;
    public float bounceHeight = 0.2f;
    public float bounceDuration = 0.2f;
    public int bounceVibrato = 5;
    public float bounceElasticity = 1;
}
