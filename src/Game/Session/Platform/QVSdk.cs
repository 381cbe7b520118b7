/*
 * Forwards the game's calls to the platform's core class and brings its answers back to a
 * delegate. QVSdk checks the arguments, QVSdkAndroid makes the calls by name, and its nested
 * Answers turns each named answer into an action. Separately, other threads can leave work in a
 * queue, which QVSdkMono empties once a frame. SetDelegate must come before Install, which refuses
 * to run without a delegate.
 */
using System.Collections.Concurrent;
using System.Text.Json;

namespace Beaconry.Session;

/// <summary>The core of the platform's kit: installation, analytics, and the queue that brings its answers to the game's thread.</summary>
public sealed class QVSdk
{
    /// <summary>
    /// Concurrent because actions may be added from other threads while the game's thread takes
    /// them out.
    /// </summary>
    readonly ConcurrentQueue<Action> actionTaskQueue = new();
    readonly BaseSdkWrapper wrapper = new QVSdkAndroid();
    /// <summary>
    /// Serves here as the sign that a delegate was set; the answers go to the reference that
    /// SetDelegate gives the wrapper, so both must change together.
    /// </summary>
    IDelegate? sdkDelegate;

    /// <summary>
    /// Attaches the component that empties the queue each frame; without it queued actions would
    /// wait until someone called ExcuitMainThreadCallback.
    /// </summary>
    public QVSdk() => new Node("QVSDKGO").Add<QVSdkMono>();

    public static QVSdk Instance => Game.Current.One<QVSdk>();

    public interface IDelegate
    {
        void OnSdkInstallSuccess(string config);
        void OnSdkInstallError(QVError error);
        void OnReceiveNotificationMessage(string channel, int isAppInForeground, string message);
        void OnPushNotificationClickBack(string message);
        void OnNotificationAuthorizationStatus(QVNotificationAuthorizationStatus status);
        void OnGetNotificationAuthorizationStatus(QVNotificationAuthorizationStatus status);
        void OnRequestIDFATrackingAuthorization(QVIDFAAuthorizationStatus status);
        void OnSdkPushRegisterReadyMessage(bool isRegister, string pushToken);
        void OnReceiveMarketingMessage(string message);
        void OnRequestPermissionResult(Dictionary<string, object?> result);
        void OnQueryDeviceLevelSuccess(string message);
        void OnQueryDeviceLevelFail();
        void clipPhotoPathSuccess(string path);
        void clipPhotoPathFailed(QVError error);
    }

    /// <summary>
    /// Null is logged and keeps the earlier delegate. The object is returned either way, so Install
    /// can be chained directly.
    /// </summary>
    public QVSdk SetDelegate(IDelegate? d)
    {
        QVSdkUtils.Log(QVLogType.QVDebug, "Setting the delegate of the sdk.");
        if (d == null)
        {
            QVSdkUtils.Log(QVLogType.QVError, "`sdkDelegate` must not be null.");
            return this;
        }
        sdkDelegate = d;
        wrapper.SetDelegate(d);
        QVSdkUtils.Log(QVLogType.QVDebug, $"setBuglyData:{QVSdkUtils.getBuglyData()}");
        return this;
    }

    /// <summary>The delegate hears how it went.</summary>
    public void Install()
    {
        // Without a delegate the platform has not been given a listener either, and the outcome of
        // the installation would reach nobody.
        if (sdkDelegate == null)
        {
            QVSdkUtils.Log(QVLogType.QVError, " Delegate not set, please call QVSdk.SetDelegate() first.");
            return;
        }
        QVSdkUtils.Log(QVLogType.QVDebug, $"Environment: {QVSettings.Instance.environment}");
        wrapper.Install();
    }

    /// <summary>
    /// Without a delegate this is false and the platform is not asked. SdkService.Init builds on
    /// it: its first call sees false, sets the delegate and installs.
    /// </summary>
    public bool IsSdkInstalled() => sdkDelegate != null && wrapper.IsSdkInstalled();

    public void setGameLanguage(QVLanguage language) => wrapper.SetGameLanguage(language);
    public void startGameServer() => wrapper.startGameServer();

    public void LogUserInfoUpdate(string serverId, string userId, string userName, string userLevel, string userVipLevel, bool isPaidUser) =>
        wrapper.LogUserInfoUpdate(serverId, userId, userName, userLevel, userVipLevel, isPaidUser);

    /// <param name="switchDataChannel">Bits of <see cref="QVDataChannelType"/>.</param>
    public void TraceData(string? eventName, string paramJson, int switchDataChannel)
    {
        // An event without a name is dropped after the log line. The JSON is passed on unchecked,
        // so the caller must supply valid text.
        if (string.IsNullOrEmpty(eventName))
            QVSdkUtils.Log(QVLogType.QVError, "TraceData eventName is null");
        else
            wrapper.traceData(eventName, paramJson, switchDataChannel);
    }

    /// <summary>From any thread: the action runs on the game's, in order of arrival.</summary>
    public void MainThreadEnqueue(Action action) => actionTaskQueue.Enqueue(action);

    /// <summary>Runs all that has arrived, and what arrives meanwhile.</summary>
    public void ExcuitMainThreadCallback()
    {
        // Looks at the queue again after each action, so work that an action adds runs in the same
        // frame. An action that always adds another would keep the frame from ending.
        while (!actionTaskQueue.IsEmpty)
        {
            QVSdkUtils.Log(QVLogType.QVDebug, $"synMainThread actionTaskQueue.Count:{actionTaskQueue.Count}");
            // Taken out before it runs: if it throws, the exception leaves the loop, the action is
            // not repeated, and the rest waits for the next call.
            if (actionTaskQueue.TryDequeue(out Action? action))
                action();
        }
    }
}

/// <summary>Brings the platform's answers in once a frame.</summary>
public sealed class QVSdkMono : Component
{
    protected override void OnFrame() => QVSdk.Instance.ExcuitMainThreadCallback();
}

/// <summary>
/// What QVSdk needs from a platform. Null delegates and empty event names are stopped in QVSdk, so
/// implementations need not check for them.
/// </summary>
abstract class BaseSdkWrapper
{
    public abstract void SetDelegate(QVSdk.IDelegate d);
    public abstract void Install();
    public abstract void SetGameLanguage(QVLanguage language);
    public abstract bool IsSdkInstalled();
    public abstract void startGameServer();
    public abstract void traceData(string eventName, string paramJson, int switchDataChannel);
    public abstract void LogUserInfoUpdate(string serverId, string userId, string userName, string userLevel, string userVipLevel, bool isPaidUser);
}

/// <summary>
/// The method names and the order of the arguments are the contract with the platform class;
/// renaming a C# method is harmless, changing one of the strings is not.
/// </summary>
sealed class QVSdkAndroid : BaseSdkWrapper
{
    readonly PlatformClass sdk = new("com.quorvane.sdk.lumbra3d.core.QVSdkWrapper");

    public override void SetDelegate(QVSdk.IDelegate d) => sdk.Call("setDelegate", new Answers(d));
    public override void Install() => sdk.Call("install", "");
    /// <summary>
    /// The language crosses as its enum number, so renumbering QVLanguage would change what the
    /// platform receives.
    /// </summary>
    public override void SetGameLanguage(QVLanguage language) => sdk.Call("setGameLanguage", (int)language);
    public override bool IsSdkInstalled() => sdk.Ask<bool>("isSdkInstalled");
    public override void startGameServer() => sdk.Call("startGameServer");

    public override void traceData(string eventName, string paramJson, int switchDataChannel) =>
        sdk.Call("traceData", eventName, paramJson, switchDataChannel);

    public override void LogUserInfoUpdate(
        string serverId, string userId, string userName, string userLevel, string userVipLevel, bool isPaidUser) =>
        sdk.Call("logUserInfoUpdate", serverId, userId, userName, userLevel, userVipLevel, isPaidUser);

    sealed class Answers(QVSdk.IDelegate to) : PlatformAnswers
    {
        /// <summary>
        /// Fields are read at once, and only the delegate call is left to the returned action. A
        /// field fetched with GetProperty must be present, since it throws otherwise. The marketing
        /// message is passed on as the whole text, unparsed. An unknown name gives null.
        /// </summary>
        protected override Action? Read(string? name, JsonElement answer, string text) => name switch
        {
            "OnSdkInstallSuccess" => With(to.OnSdkInstallSuccess, ""),
            "OnSdkInstallError" => Fail(to.OnSdkInstallError, answer),
            "OnSdkReceiveNotificationMessage" => Notification(answer.Text("channel"), answer.GetProperty("appState").GetInt32(), answer.Text("message")),
            "OnPushNotificationClickBack" => With(to.OnPushNotificationClickBack, answer.Text("pushMessage")),
            "OnNotificationAuthorizationStatus" => With(to.OnNotificationAuthorizationStatus, Status(answer)),
            "OnGetNotificationAuthorizationStatus" => With(to.OnGetNotificationAuthorizationStatus, Status(answer)),
            "OnSdkPushRegisterReadyMessage" => Registered(answer.GetProperty("isRegister").GetBoolean(), answer.Text("pushToken")),
            "OnReceiveMarketingMessage" => With(to.OnReceiveMarketingMessage, text),
            "OnRequestPermissionResult" => With(to.OnRequestPermissionResult, Permissions(answer.Text("permissions"))),
            "OnQueryDeviceLevelSuccess" => With(to.OnQueryDeviceLevelSuccess, answer.Text("query_result")),
            "OnQueryDeviceLevelFail" => to.OnQueryDeviceLevelFail,
            "clipPhotoPathSuccess" => With(to.clipPhotoPathSuccess, answer.Text("path")),
            "clipPhotoPathFailed" => Fail(to.clipPhotoPathFailed, answer),
            _ => null,
        };

        /// <summary>
        /// Keeps 1, 2 and 3 and turns the rest into 0: 2 stays 2, while 7 and -1 become 0.
        /// </summary>
        Action Notification(string channel, int state, string message) =>
            () => to.OnReceiveNotificationMessage(channel, state is 1 or 2 or 3 ? state : 0, message);

        Action Registered(bool isRegister, string token) => () => to.OnSdkPushRegisterReadyMessage(isRegister, token);

        /// <summary>
        /// A cast does not check the range: a number without a named member reaches the delegate as
        /// it is, so a switch over the status needs a default.
        /// </summary>
        static QVNotificationAuthorizationStatus Status(JsonElement answer) =>
            (QVNotificationAuthorizationStatus)answer.GetProperty("status").GetInt32();

        /// <summary>
        /// The permissions are a JSON object inside a text field, hence the second parse. Values
        /// become text: {"camera":true} gives "True" under "camera", and a JSON null gives an empty
        /// text. A repeated name makes ToDictionary throw.
        /// </summary>
        static Dictionary<string, object?> Permissions(string text) =>
            Json.Read(text, json => json.EnumerateObject().ToDictionary(entry => entry.Name, entry => (object?)entry.Value.ToString()));
    }
}
