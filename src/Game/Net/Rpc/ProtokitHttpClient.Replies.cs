/*
 * Hands out the messages of a successful reply. OnResponseSuccess passes each one to RecvMsg,
 * which calls the handlers of its type, then the callback of whoever asked, and then raises the
 * events. The post methods fill the callback maps by pass-through id; each entry is used at most
 * once. When the whole reply is handled, ClearSequenceHandler drops the callbacks left over and
 * returns the batch record to its pool.
 */
using Google.Protobuf;

namespace Beaconry.Net.Rpc;

public delegate void DelegateResponseHandler(IMessage message, IReadOnlyDictionary<string, string>? headers, IReadOnlyList<string> metadata);
public delegate void DelegateRecvProto(int sequenceId, string passThrough, string uri, ByteString data);
public delegate void DelegateRecvPacketFinish(int sequenceId);
public delegate void DelegateRecvCommonError(int code, string message);
public delegate void DelegateHttpResponseFailed(int statusCode, string statusName);

// Who hears what of a reply: first the handlers of the message's type, then whoever asked.
public sealed partial class ProtokitHttpClient
{
    /// <summary>
    /// Keyed by message name and kept when the client stops, unlike the two maps below, which are
    /// keyed by pass-through id and emptied by Stop.
    /// </summary>
    readonly Dictionary<string, Action<IMessage>> MessageHandlersMap = [];
    readonly Dictionary<string, Action<IMessage>> ReqeustMsgHandlerMap = [];
    readonly Dictionary<string, DelegateResponseHandler> RequestResponseHandlerMap = [];

    /// <summary>Every message of a type goes to its handlers, asked for or not, in the order of their registration.</summary>
    public void RegisterMessageHandler(string uri, Action<IMessage> handler) =>
        MessageHandlersMap[uri] = MessageHandlersMap.GetValueOrDefault(uri) + handler;

    public void RemoveMessageHandler(string uri, Action<IMessage> handler)
    {
        // Subtracting the last handler gives null, and so does an unknown uri; the key is then
        // removed, so no null delegate stays in the map.
        if (MessageHandlersMap.GetValueOrDefault(uri) - handler is { } rest)
            MessageHandlersMap[uri] = rest;
        else
            MessageHandlersMap.Remove(uri);
    }

    // A handler may stop and restart the client; the rest of the reply is handled all the same.
    void OnResponseSuccess(HttpProtoRequest request, Reply reply)
    {
        foreach (Received received in reply.Messages)
            RecvMsg(request, reply, received);
        Evt_RecvPackFinish?.Invoke(reply.SequenceID);
        // Takes the ids from the question, not the reply: if three were asked and two answered,
        // the third callback is dropped here.
        ClearSequenceHandler(request.Batch);
    }

    void RecvMsg(HttpProtoRequest request, Reply reply, Received received)
    {
        (string uri, string passthrough) = (received.Any.Uri, received.Any.PassThrough);
        // Caught for each message, so a handler that throws ends the handling of its own message
        // while the next ones still get theirs.
        try
        {
            if (received.Message is { } message)
            {
                Trace.Instance.debug($"[HTTP][Recv] name:{uri}, body:{PlainText.Of(message)}");
                MessageHandlersMap.GetValueOrDefault(uri)?.Invoke(message);
                // Removed before the call, so the callback runs once even if it throws or posts a
                // new request.
                if (ReqeustMsgHandlerMap.Remove(passthrough, out Action<IMessage>? handler))
                    handler(message);
                if (RequestResponseHandlerMap.Remove(passthrough, out DelegateResponseHandler? responseHandler))
                    responseHandler(message, reply.Headers, reply.Metadata);
                // Errors marked as LogicException reach only the handlers and callbacks above,
                // without the common error event.
                if (message is netutils.ErrorResponse { LogicException: false } error)
                    RecvCommonError(request, passthrough, error);
            }
            else
            {
                Trace.Instance.warn("can't find message parser, uri=" + uri);
            }
            // Raised with the raw bytes even when no parser was found.
            Evt_RecvMsg?.Invoke(reply.SequenceID, passthrough, uri, received.Any.Raw);
        }
        catch (Exception e)
        {
            Game.Current.Log.Exception(e);
            Trace.Instance.error($"ProtokitHttpClient RecvMsg catch exception : {e}, sequenceId={reply.SequenceID}, passthrough={passthrough}, uri={uri}");
        }
    }

    void RecvCommonError(HttpProtoRequest request, string passthrough, netutils.ErrorResponse error)
    {
        // Gives the name of the refused question for the log; null when the body had no batch or
        // the id is not in it.
        string? errorReq = request.Batch?.Requests.GetValueOrDefault(passthrough);
        Trace.Instance.warn($"ProtokitHttpClient receive common error. sequenceId={request.SequenceId}, passthrough={passthrough}, errorCode={error.Code}, errorMsg={error.Message}, errorReq={errorReq}");
        Evt_RecvCommonError?.Invoke(error.Code, error.Message);
    }

    void ClearSequenceHandler(RequestBatchRecord? batch)
    {
        // A body posted as ready bytes has no batch and registered no callbacks.
        if (batch == null)
            return;
        foreach (string passthrough in batch.Requests.Keys)
        {
            ReqeustMsgHandlerMap.Remove(passthrough);
            RequestResponseHandlerMap.Remove(passthrough);
        }
        // Comes after the loop, because Pack takes records from the same pool and the ids must be
        // read before that.
        ProtokitUtil.Instance.ReqBatchPool.Recycle(batch);
    }
}
