using System.Globalization;

namespace Beaconry.Core;

/// <summary>Countdowns and durations from whole seconds.</summary>
public static class TimeUtil
{
    const int Minute = 60, Hour = 60 * Minute, Day = 24 * Hour;

    public static string FormatHMS(long seconds, string format = "{0:00}:{1:00}:{2:00}")
    {
        int s = (int)seconds;
        return Format(format, s / Hour, s / Minute % 60, s % 60);
    }

    public static string FormatDHMS(long seconds, string format)
    {
        int s = (int)seconds;
        return Format(format, s / Day, s / Hour % 24, s / Minute % 60, s % 60);
    }

    /// <summary>Days and hours; hours that have begun count, so there may be 24 of them.</summary>
    public static string FormatDH(long seconds, string format)
    {
        int s = (int)seconds;
        return Format(format, s / Day, s % Day / Hour + Begun(s % Hour));
    }

    /// <summary>Hours and minutes; minutes that have begun count, so there may be 60 of them.</summary>
    public static string FormatHM(long seconds, string format)
    {
        int s = (int)seconds;
        return Format(format, s / Hour, s / Minute % 60 + Begun(s % Minute));
    }

    public static string FormatMS(long seconds, string format)
    {
        int s = (int)seconds;
        return Format(format, s / Minute, s % 60);
    }

    /// <summary>The two largest units that matter.</summary>
    public static string FormatAuto(long seconds) => (int)seconds switch
    {
        >= Day => FormatDH(seconds, "{0:00}:{1:00}"),
        >= Hour => FormatHM(seconds, "{0:00}:{1:00}"),
        >= Minute => FormatMS(seconds, "{0:00}:{1:00}"),
        int s => Format("{0}s", s),
    };

    /// <summary>All units down to the second.</summary>
    public static string FormatAutoSencond(long seconds) => (int)seconds switch
    {
        >= Day => FormatDHMS(seconds, "{0}DAYS {1:00}:{2:00}:{3:00}"),
        >= Hour => FormatHMS(seconds),
        >= Minute => FormatMS(seconds, "{0:00}:{1:00}"),
        int s => Format("{0}s", s),
    };

    /// <summary>How long the game has run, for the log.</summary>
    public static string SinceStart() => FormatHMS((long)Game.Current.Clock.SinceStart);

    static int Begun(int rest) => rest != 0 ? 1 : 0;

    static string Format(string format, params object[] parts) =>
        string.Format(CultureInfo.InvariantCulture, format, parts);
}
