/*
 * Checks that a Trace, also fed from a pool thread, hands update its newest 1000 lines, oldest
 * first, and keeps none of them afterwards.
 */
using Beaconry.Net.Rpc;

namespace Beaconry.Net.Tests;

public class TraceTests
{
    [Fact]
    public async Task Lines_of_all_threads_are_kept_in_order_up_to_a_limit()
    {
        var trace = new Trace();
        trace.debug("lost");
        trace.warn("also lost");
        await Task.Run(() => trace.error("first"));
        // Two lost lines, the error and these 999 make 1002, so the oldest two must fall out.
        for (int i = 2; i <= 1000; i++)
            trace.debug($"line {i}");

        var lines = new List<string>();
        trace.update((_, level, text, file, line) => lines.Add($"{level} {text} {file} {line > 0}"));

        Assert.Equal(1000, lines.Count);
        Assert.Equal("ERROR first TraceTests.cs True", lines[0]);
        Assert.StartsWith("DEBUG line 1000", lines[^1]);
        trace.update((_, _, _, _, _) => Assert.Fail("The lines were taken before"));
    }
}
