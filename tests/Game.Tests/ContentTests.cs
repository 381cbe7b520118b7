/*
 * Runs the content check over the first folder with content/fonts met on the way up from the test
 * binaries, and prints its messages if there are some.
 */
namespace Beaconry.Tests;

public class ContentTests
{
    [Fact]
    public void Every_file_of_the_content_folder_is_sound()
    {
        string folder = AppContext.BaseDirectory;
        // GetDirectoryName gives null above the root, so the climb ends in an exception.
        while (!Directory.Exists(Path.Combine(folder, "content", "fonts")))
            folder = Path.GetDirectoryName(folder) ?? throw new DirectoryNotFoundException("no content folder above the tests");

        IReadOnlyList<string> messages = ContentCheck.Run(Path.Combine(folder, "content"), typeof(Client).Assembly);

        Assert.True(messages.Count == 0, $"{messages.Count} faults:\n{string.Join('\n', messages)}");
    }
}
