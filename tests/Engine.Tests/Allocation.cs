namespace Engine.Tests;

static class Allocation
{
    /// <summary>
    /// Bytes that the code allocates each time it runs. The runtime now and then allocates for itself on the same
    /// thread while it compiles, so the least of several runs counts.
    /// </summary>
    public static long Of(Action steady)
    {
        long least = long.MaxValue;
        for (int i = 0; i < 4 && least > 0; i++)
        {
            long before = GC.GetAllocatedBytesForCurrentThread();
            steady();
            least = Math.Min(least, GC.GetAllocatedBytesForCurrentThread() - before);
        }
        return least;
    }
}
