namespace Beaconry.Server.Transport;

/// <summary>Something that goes wrong on purpose with the requests that it matches.</summary>
public sealed record Fault
{
    /// <summary>Full name of the request message, or "*".</summary>
    public string Match { get; init; } = "*";

    /// <summary>Matching requests that still go well before this strikes, and how many it then strikes.</summary>
    public int Skip { get; init; }
    public int Count { get; init; } = 1;

    /// <summary>"before" any work, or "committed": everything is stored, but the reply has not left.</summary>
    public string When { get; init; } = Before;

    public int DelayMs { get; init; }

    /// <summary>Closes the connection without an answer.</summary>
    public bool Drop { get; init; }

    /// <summary>Ends the whole process on the spot.</summary>
    public bool Exit { get; init; }

    public int Status { get; init; }

    /// <summary>"garbage", "empty", "noReply" (pushes only), "twice", "otherSequence", "unknownUri" or "stall".</summary>
    public string? Body { get; init; }

    public FaultError? Error { get; init; }

    public const string Before = "before", Committed = "committed";
}

public sealed record FaultError(int Code, string Message = "", bool Logic = false);

/// <summary>Faults that wait for their request; the earliest match strikes first.</summary>
public sealed class Faults
{
    readonly List<(Fault Fault, int Seen)> waiting = [];

    public void Add(Fault fault)
    {
        lock (waiting)
            waiting.Add((fault, 0));
    }

    public void Clear()
    {
        lock (waiting)
            waiting.Clear();
    }

    internal Fault? Strike(string message, string when)
    {
        lock (waiting)
        {
            for (int i = 0; i < waiting.Count; i++)
            {
                (Fault fault, int seen) = waiting[i];
                if (fault.When != when || (fault.Match != "*" && fault.Match != message))
                    continue;
                waiting[i] = (fault, ++seen);
                if (seen <= fault.Skip)
                    continue;
                if (seen >= fault.Skip + fault.Count)
                    waiting.RemoveAt(i);
                return fault;
            }
            return null;
        }
    }
}
