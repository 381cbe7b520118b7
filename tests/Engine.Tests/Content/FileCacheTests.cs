/*
 * Checks that kept arrays are found again by a new FileCache with the same folder and version, and
 * that another version finds nothing of them.
 */
namespace Engine.Tests.Content;

public class FileCacheTests
{
    [Fact]
    public void Things_survive_the_program_until_their_maker_changes()
    {
        // The "sounds" folder does not exist yet, so Keep has to work without it.
        string folder = Path.Combine(Directory.CreateTempSubdirectory("beaconry-cache").FullName, "sounds");
        new FileCache(folder, "1").Keep<short>("bell", [1, -2, 3]);

        Assert.Equal([1, -2, 3], new FileCache(folder, "1").Find<short>("bell"));
        Assert.Null(new FileCache(folder, "1").Find<short>("horn"));

        FileCache newer = new(folder, "2");
        Assert.Null(newer.Find<short>("bell"));
        newer.Keep<short>("bell", [4]);
        Assert.Equal([4], newer.Find<short>("bell"));
        // Both versions kept a "bell", yet one file is left: the old one does not pile up.
        Assert.Single(Directory.GetFiles(folder));

        // A machine that lost its power may leave a file without its content.
        File.WriteAllBytes(Directory.GetFiles(folder).Single(), []);
        Assert.Null(newer.Find<short>("bell"));
        Directory.Delete(Path.GetDirectoryName(folder)!, true);
    }
}
