using System.Runtime.CompilerServices;

namespace Beaconry.Net.Rpc;

public enum ETracerLevel { DEBUG, TRACE, WARN, INFOR, ERROR, FATAL, MAX }

public delegate void TraceUpdateCallback(DateTime a_dataTime, ETracerLevel a_level, string a_context, string a_file, int a_line);

/// <summary>Diagnostic lines about the traffic, kept until someone takes them. Any thread may write.</summary>
public sealed class Trace
{
    /// <summary>More than a busy second leaves behind; without a reader the oldest lines go first.</summary>
    const int Room = 1000;

    readonly Queue<TracerItem> m_traceQueue = new();

    public static Trace Instance => Game.Current.One<Trace>();

    /// <summary>Lines below it are not kept.</summary>
    public ETracerLevel Level => ETracerLevel.DEBUG;

    public void debug(string a_context, [CallerFilePath] string a_file = "", [CallerLineNumber] int a_line = 0) =>
        Write(ETracerLevel.DEBUG, a_context, a_file, a_line);

    public void warn(string a_context, [CallerFilePath] string a_file = "", [CallerLineNumber] int a_line = 0) =>
        Write(ETracerLevel.WARN, a_context, a_file, a_line);

    public void error(string a_context, [CallerFilePath] string a_file = "", [CallerLineNumber] int a_line = 0) =>
        Write(ETracerLevel.ERROR, a_context, a_file, a_line);

    /// <summary>Hands out every line, oldest first, and forgets it.</summary>
    public void update(TraceUpdateCallback a_traceUpdateCb)
    {
        lock (m_traceQueue)
        {
            while (m_traceQueue.TryDequeue(out TracerItem line))
                a_traceUpdateCb(line.m_dataTime, line.m_level, line.m_context, line.m_file, line.m_line);
        }
    }

    void Write(ETracerLevel level, string context, string file, int line)
    {
        if (level < Level)
            return;
        lock (m_traceQueue)
        {
            if (m_traceQueue.Count == Room)
                m_traceQueue.Dequeue();
            m_traceQueue.Enqueue(new(DateTime.Now, level, Path.GetFileName(file), line, context));
        }
    }

    readonly record struct TracerItem(DateTime m_dataTime, ETracerLevel m_level, string m_file, int m_line, string m_context);
}
