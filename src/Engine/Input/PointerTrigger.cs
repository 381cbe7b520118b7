namespace Engine;

/// <summary>Calls back on pointer events of its node. Several on one node all do.</summary>
public sealed class PointerTrigger : Component, IPointerTarget
{
    /// <summary>Callbacks must bear null: keys and auto-play call them without a pointer.</summary>
    public sealed class Entry
    {
        public PointerKind Kind { get; set; }
        public Action<PointerData?>? Calls { get; set; }
    }

    public List<Entry> Entries { get; set; } = [];

    public Entry On(PointerKind kind, Action<PointerData?> call)
    {
        var entry = new Entry { Kind = kind, Calls = call };
        Entries.Add(entry);
        return entry;
    }

    public bool Takes(PointerKind kind)
    {
        foreach (Entry entry in Entries)
        {
            if (entry.Kind == kind)
                return true;
        }
        return false;
    }

    /// <summary>Calls everything that is listed at this moment, whatever the callbacks add or remove.</summary>
    public void Take(PointerKind kind, PointerData? data)
    {
        Action<PointerData?>? calls = null;
        foreach (Entry entry in Entries)
        {
            if (entry.Kind == kind)
                calls += entry.Calls;
        }
        foreach (Action<PointerData?> call in Delegate.EnumerateInvocationList(calls))
        {
            try
            {
                call(data);
            }
            catch (Exception e)
            {
                Game.Log.Exception(e, Node);
            }
        }
    }
}
