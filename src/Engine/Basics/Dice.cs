namespace Engine;

/// <summary>The game's chance; the same seed gives the same game.</summary>
public sealed class Dice(int seed)
{
    readonly Random random = seed == 0 ? new() : new(seed);

    /// <summary>A whole number from <paramref name="min"/> up to, not including, <paramref name="maxExcluded"/>.</summary>
    public int Int(int min, int maxExcluded) => maxExcluded <= min ? min : random.Next(min, maxExcluded);

    public float Float(float min = 0, float max = 1) => min + (max - min) * random.NextSingle();
}
