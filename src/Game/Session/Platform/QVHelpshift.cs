/*
 * Opens the platform's support pages and asks for the number of unread messages. Calls go through
 * a wrapper to the platform's class by name; the count comes back later as JSON, which Answers
 * reads for the delegate. Set the delegate before asking for the count.
 */
using System.Text.Json;

namespace Beaconry.Session;

/// <summary>The platform's customer support.</summary>
public sealed class QVHelpshift
{
    readonly BaseHelpshiftWrapper wrapper = new QVHelpshiftAndroid();

    public static QVHelpshift Instance => Game.Current.One<QVHelpshift>();

    public interface IDelegate
    {
        void ltDidReceiveUnreadMessagesCount(int count);
    }

    /// <summary>
    /// Null is only logged, and a delegate set earlier goes on getting the count.
    /// </summary>
    public QVHelpshift SetDelegate(IDelegate? d)
    {
        if (d == null)
            QVSdkUtils.Log(QVLogType.QVError, "sdkDelegate must not be null.");
        else
            wrapper.SetDelegate(d);
        return this;
    }

    public void ShowConversation() => wrapper.ShowConversation();
    public void ShowFAQs() => wrapper.ShowFAQs();
    /// <summary>
    /// The count comes through the delegate. PlatformStandIn answers 0 whatever isRemote says.
    /// </summary>
    public void RequestUnreadMessagesCount(bool isRemote) => wrapper.RequestUnreadMessagesCount(isRemote);
}

abstract class BaseHelpshiftWrapper
{
    public abstract void SetDelegate(QVHelpshift.IDelegate d);
    public abstract void ShowConversation();
    public abstract void ShowFAQs();
    public abstract void RequestUnreadMessagesCount(bool isRemote);
}

sealed class QVHelpshiftAndroid : BaseHelpshiftWrapper
{
    readonly PlatformClass support = new("com.quorvane.sdk.lumbra3d.QVHelpshiftWrapper");

    public override void SetDelegate(QVHelpshift.IDelegate d) => support.Call("setDelegate", new Answers(d));
    public override void ShowConversation() => support.Call("showConversation");
    public override void ShowFAQs() => support.Call("showFAQs");
    /// <summary>
    /// The platform's name has "Message" without an s, unlike the method here; PlatformStandIn
    /// compares it letter by letter.
    /// </summary>
    public override void RequestUnreadMessagesCount(bool isRemote) => support.Call("RequestUnreadMessageCount", isRemote);

    sealed class Answers(QVHelpshift.IDelegate to) : PlatformAnswers
    {
        /// <summary>
        /// Only this name is known. A count that is missing or no 32-bit integer throws, and
        /// PlatformAnswers drops the text without a call.
        /// </summary>
        protected override Action? Read(string? name, JsonElement answer, string text) =>
            name == "ltDidReceiveUnreadMessagesCount"
                ? With(to.ltDidReceiveUnreadMessagesCount, answer.GetProperty("hsMessagesCount").GetInt32())
                : null;
    }
}
