namespace Beaconry.Session;

public sealed class SdkService : BaseService
{
    /// <summary>The one place where errors of the client are reported.</summary>
    public static void LogError(string text) => Game.Current.Log.Error(text);

    /// <summary>Tells the analytics what the player did.</summary>
    public static void TraceData(string eventName, Dictionary<string, string>? paramDic = null) =>
        Game.Current.Log.Info($"{eventName} {string.Join(", ", paramDic ?? [])}");

    public void UpdateUserInfo(uint userLevel, uint userVipLevel, bool isPaidUser) { }
}
