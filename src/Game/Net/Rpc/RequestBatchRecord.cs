namespace Beaconry.Net.Rpc;

/// <summary>What an envelope asked, until it is answered.</summary>
public sealed class RequestBatchRecord
{
    public int SequenceID { get; set; }

    /// <summary>Full message names by passthrough.</summary>
    public Dictionary<string, string> Requests { get; } = new(32);

    /// <summary>Written when the envelope leaves for the first time.</summary>
    public Queue<string> SendLog { get; } = new();

    public static void Init(RequestBatchRecord record)
    {
        record.SequenceID = 0;
        record.Requests.Clear();
        record.SendLog.Clear();
    }

    public void TraceLog()
    {
        while (SendLog.TryDequeue(out string? line))
            Trace.Instance.debug(line);
    }
}
