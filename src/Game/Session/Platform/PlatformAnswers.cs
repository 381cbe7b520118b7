using System.Text.Json;

namespace Beaconry.Session;

/// <summary>
/// Takes the JSON texts of one class of the kit from whatever thread they come on, and calls its delegate on the
/// game's. The texts hold credentials: only their names are logged.
/// </summary>
abstract class PlatformAnswers : IPlatformCallback
{
    readonly QVSdk sdk = QVSdk.Instance;

    public void onCommonResult(string result) => sdk.MainThreadEnqueue(() => Decode(result));

    void Decode(string result)
    {
        Action? call;
        try
        {
            call = Json.Read(result, answer =>
            {
                string? name = answer.GetProperty("callback_function_name").GetString();
                QVSdkUtils.Log(QVLogType.QVDebug, $"onCommonResult:{name}");
                return Read(name, answer, result);
            });
        }
        catch (FormatException)
        {
            QVSdkUtils.Log(QVLogType.QVWarn, "onCommonResult: dropped a text that can't be read");
            return;
        }
        call?.Invoke();
    }

    /// <summary>What to call. The answer is read at once, for it is gone afterwards. Null for an unknown name.</summary>
    protected abstract Action? Read(string? name, JsonElement answer, string text);

    protected static Action With<T>(Action<T> call, T value) => () => call(value);
    protected static Action Fail(Action<QVError> call, JsonElement answer) => With(call, QVError.FromMessage(answer.Text("error")));
}
