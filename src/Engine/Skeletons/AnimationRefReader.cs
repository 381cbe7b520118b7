/*
 * Splits the text in Prepare and keeps both halves for Read, which therefore must come second;
 * Read turns them into an AnimationRef, or null without the skeleton.
 */
namespace Engine;

/// <summary>Reads "address:Animation".</summary>
sealed class AnimationRefReader : IContentReader
{
    string address = "", name = "";

    public void Prepare(ContentValue value, ContentReading reading)
    {
        // The last colon counts, so "a:b:Walk" is address "a:b" and animation "Walk".
        int colon = value.Text.LastIndexOf(':');
        if (value.Kind != ContentKind.Text || colon <= 0)
            reading.Error(value, "an animation is written \"address:Animation\"");
        else
            (address, name) = (value.Text[..colon], value.Text[(colon + 1)..]);
        reading.Asset<Skeleton>(value, address);
    }

    public object? Read(ContentValue value, ContentReading reading)
    {
        if (reading.Asset<Skeleton>(value, address) is not { } skeleton)
            return null;
        // Only reported: the reference is made all the same.
        if (skeleton.Find(name) == null)
            reading.Error(value.Place, $"skeleton \"{address}\" has no animation \"{name}\"{Nearest.Hint(name, skeleton.Animations.Select(animation => animation.Name))}");
        return new AnimationRef(skeleton, name);
    }
}
