using Beaconry.Slots.Runtime;

namespace Beaconry.Session;

public static partial class Services
{
    /// <summary>How a player logs in. The numbers are those of the wire.</summary>
    public enum LoginType
    {
        None = -1,
        Device = 0,
        EMail = 1,
        Facebook = 2,
        Google = 3,
    }

    static ServerValues Values => Game.Current.One<ServerValues>();

    /// <summary>The server's Unix seconds. All countdowns compare against it.</summary>
    public static long ServerTime
    {
        get => DateTimeToUnixTime(Game.Current.Clock.UtcNow) + Values.TimeDiff;
        set => Values.TimeDiff = value - DateTimeToUnixTime(Game.Current.Clock.UtcNow);
    }

    /// <summary>Seconds by which the server's clock is ahead of this machine's.</summary>
    public static long ServerTimeDiff => Values.TimeDiff;

    /// <summary>When the server's day ends, in its Unix seconds.</summary>
    public static long ServerEndOfDayTime { get => Values.EndOfDay; set => Values.EndOfDay = value; }
    public static long ServerEndOfWeekTime { get => Values.EndOfWeek; set => Values.EndOfWeek = value; }

    /// <summary>The player's level from which there are daily missions.</summary>
    public static uint DailyTaskOpenLevel { get => Values.DailyTaskOpenLevel; set => Values.DailyTaskOpenLevel = value; }
    public static uint QuestOpenLevel { get => Values.QuestOpenLevel; set => Values.QuestOpenLevel = value; }

    public static Dictionary<int, ulong> ExchangeMap { get => Values.ExchangeMap; set => Values.ExchangeMap = value; }

    /// <summary>What connecting a social account brings.</summary>
    public static List<RewardData> BindingRewards { get => Values.BindingRewards; set => Values.BindingRewards = value; }

    /// <summary>Whether the tools for forced outcomes may be opened.</summary>
    public static bool GaffeSwitch
    {
        get => Values.Gaffe;
        set
        {
            Values.Gaffe = value;
            Game.Current.Find<DebugEnter>(inactiveToo: true)?.openGaffe = value;
        }
    }

    /// <summary>Whether the tools for the return rate may be opened.</summary>
    public static bool RideSwitch
    {
        get => Values.Ride;
        set
        {
            Values.Ride = value;
            Game.Current.Find<DebugEnter>(inactiveToo: true)?.openRider = value;
        }
    }

    public static bool EmailLoginSwitch { get => Values.EmailLogin; set => Values.EmailLogin = value; }

    /// <summary>Whether the frame rate is shown.</summary>
    public static bool FPSSwitch
    {
        get => Values.Fps;
        set
        {
            Values.Fps = value;
            Game.Current.Find<FrameRate>(inactiveToo: true)?.Node.Active = value;
        }
    }

    /// <summary>Whether the log may be opened in the game. Taken away, it does not come back before the next start.</summary>
    public static bool SRDebuggerSwitch
    {
        get => Values.Debugger;
        set
        {
            Values.Debugger = value;
            if (!value)
                Game.Current.Find<DebugConsole>(inactiveToo: true)?.mayOpen = false;
        }
    }

    public static long DateTimeToUnixTime(DateTime time) => new DateTimeOffset(time.ToUniversalTime()).ToUnixTimeSeconds();

    /// <summary>The time left until then, as "01:02:03".</summary>
    public static string GetHMSTime(long cur) => TimeUtil.FormatHMS(cur - ServerTime);

    sealed class ServerValues
    {
        public long TimeDiff, EndOfDay, EndOfWeek;
        public uint DailyTaskOpenLevel, QuestOpenLevel;
        public Dictionary<int, ulong> ExchangeMap = [];
        public List<RewardData> BindingRewards = [];
        public bool Gaffe, Ride, EmailLogin, Fps, Debugger;
    }
}
