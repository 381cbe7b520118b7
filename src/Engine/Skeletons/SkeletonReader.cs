/*
 * Loads a skeleton in two steps. Prepare walks the slots, skins and regions of the content and
 * requests the pictures named there as sprites, and Read hands the content to a new SkeletonFile,
 * which makes the result. The helpers at the end turn a missing value into an empty sequence, so
 * absent sections need no checks.
 */
namespace Engine;

/// <summary>Makes skeletons from their content files.</summary>
sealed class SkeletonReader : IContentReader
{
    /// <summary>Starts loading the pictures.</summary>
    public void Prepare(ContentValue value, ContentReading reading)
    {
        foreach (ContentValue slot in All(value["slots"]))
        {
            AskForPicture(slot, reading);
            foreach (ContentValue picture in All(slot["pictures"]))
                AskForPicture(picture, reading);
        }
        foreach (ContentValue skin in All(value["skins"]))
        {
            foreach (ContentValue picture in All(skin))
                AskForPicture(picture, reading);
        }
        foreach (ContentValue region in All(value["regions"]))
            AskForPicture(region, reading);
    }

    static void AskForPicture(ContentValue picture, ContentReading reading)
    {
        // A picture is either plain text or an entry with its text under "art"; one with neither
        // asks for nothing.
        if ((picture.Kind == ContentKind.Text ? picture : picture["art"]) is { Kind: ContentKind.Text } art)
            reading.Asset<Sprite>(art);
    }

    public object Read(ContentValue value, ContentReading reading) => new SkeletonFile(reading).Read(value);

    internal static IEnumerable<KeyValuePair<string, ContentValue>> Members(ContentValue? value) => value?.Members ?? [];
    internal static IEnumerable<ContentValue> All(ContentValue? value) => Members(value).Select(member => member.Value);
}
