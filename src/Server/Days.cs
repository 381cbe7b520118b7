namespace Beaconry.Server;

/// <summary>The server's calendar in Unix seconds: days end at midnight UTC, weeks with Sunday.</summary>
public static class Days
{
    public const long Seconds = 86_400;

    public static long EndOfDay(long now) => (now / Seconds + 1) * Seconds;

    // The first of January 1970 was a Thursday, so day 4 began the first whole week.
    public static long EndOfWeek(long now) => ((now / Seconds - 4) / 7 + 1) * 7 * Seconds + 4 * Seconds;
}
