/*
 * Clones a node tree in two passes. CopyTree first builds the nodes and a blank twin of each
 * component, entering every original with its copy in one map. CopyMembers then fills the twins,
 * and CopyValue looks references up in that map, so the whole tree must be in it before the first
 * member is copied. The filled copy is attached to its parent last.
 */
using System.Collections;
using System.Runtime.CompilerServices;

namespace Engine;

/// <summary>A call that a content file wired to an event; a clone's copy calls into the clone.</summary>
internal interface IAuthoredCall
{
    Delegate CopyFor(Func<object, object> inCopy);
}

/// <summary>Remembers which plain objects belong to a template (and are copied with it) rather than being shared.</summary>
internal static class Authored
{
    /// <summary>
    /// Keys are held weakly and compared by reference, so a mark neither keeps its record alive nor
    /// counts for an equal one.
    /// </summary>
    static readonly ConditionalWeakTable<object, object> records = [];

    public static void Mark(object record) => records.TryAdd(record, record);
    public static bool Is(object record) => records.TryGetValue(record, out _);
}

public sealed partial class Node
{
    /// <summary>
    /// A live copy with the same name, below the parent or the scene's root. References inside the tree
    /// point into the copy; assets are shared; callbacks set by code are not copied, authored ones are.
    /// </summary>
    public Node Clone(Node? parent = null, bool keepPlace = false)
    {
        var copies = new Dictionary<object, object>(ReferenceEqualityComparer.Instance);
        Node copy = CopyTree(this, copies);
        // Nodes got their values in CopyTree, so only components remain. The list is a snapshot
        // because CopyRecord adds to the map during the loop, which would break a running
        // enumeration.
        foreach ((object from, object to) in copies.Where(pair => pair.Key is Component).ToList())
            CopyMembers(from, to, copies);
        copy.Attach(parent ?? Game.Root, keepPlace ? World : null);
        return copy;
    }

    static Node CopyTree(Node from, Dictionary<object, object> copies)
    {
        // Fields are written directly, past the setters. The copy begins stale, so its place is
        // computed when first read.
        var copy = new Node(from.Name, from.Game, dormant: false)
        {
            Tag = from.Tag,
            Layer = from.Layer,
            active = from.active,
            anchorMin = from.anchorMin,
            anchorMax = from.anchorMax,
            pivot = from.pivot,
            anchored = from.anchored,
            sizeDelta = from.sizeDelta,
            scale = from.scale,
            z = from.z,
            turn = from.turn,
            tilt = from.tilt,
        };
        copies[from] = copy;
        foreach (Component component in from.components)
        {
            var twin = (Component)Activator.CreateInstance(component.GetType())!;
            twin.AttachTo(copy);
            copy.components.Add(twin);
            copies[component] = twin;
        }
        foreach (Node child in from.children)
        {
            Node twin = CopyTree(child, copies);
            twin.Parent = copy;
            copy.children.Add(twin);
        }
        return copy;
    }

    static void CopyMembers(object from, object to, Dictionary<object, object> copies)
    {
        foreach (TypeShape.Member member in TypeShape.Of(from.GetType()).Members)
        {
            object? value = member.Get(from);
            object? copied = CopyValue(value, copies);
            // A null is written only over something, to clear a default that the constructor made;
            // null over null would call the setter for nothing.
            if (copied != null || member.Get(to) != null)
                member.Set(to, copied);
        }
    }

    static object? CopyValue(object? value, Dictionary<object, object> copies)
    {
        if (value == null || value is string || value.GetType().IsPrimitive)
            return value;
        // Turns references inside the tree towards the copy. Records already copied are found too,
        // so two members sharing one record still share one afterwards.
        if (copies.TryGetValue(value, out object? known))
            return known;
        switch (value)
        {
            // Not in the map, so it lies outside the cloned tree and stays the same object.
            case Node or Component:
                return value;
            case Delegate calls:
                return CopyCalls(calls, copies);
            case Array array:
                var items = (Array)array.Clone();
                for (int i = 0; i < items.Length; i++)
                    items.SetValue(CopyValue(items.GetValue(i), copies), i);
                return items;
            case Curve curve:
                return new Curve(curve.Keys);
            case IList list when list is not IDictionary && list.GetType().IsGenericType && !list.IsReadOnly:
                var newList = (IList)Activator.CreateInstance(list.GetType())!;
                foreach (object? item in list)
                    newList.Add(CopyValue(item, copies));
                return newList;
            case IDictionary map when map.GetType().IsGenericType && !map.IsReadOnly:
                var newMap = (IDictionary)Activator.CreateInstance(map.GetType())!;
                foreach (DictionaryEntry entry in map)
                    newMap.Add(CopyValue(entry.Key, copies)!, CopyValue(entry.Value, copies));
                return newMap;
        }
        if (value.GetType().IsValueType)
            return HoldsReferences(value.GetType()) ? CopyRecord(value, copies) : value;
        // Unmarked objects, such as assets, are shared. A copied record is marked in turn, so that
        // cloning the clone copies it again.
        if (!Authored.Is(value))
            return value;
        object record = CopyRecord(value, copies);
        Authored.Mark(record);
        return record;
    }

    static object CopyRecord(object value, Dictionary<object, object> copies)
    {
        object record = RuntimeHelpers.GetUninitializedObject(value.GetType());
        if (!value.GetType().IsValueType)
        {
            record = Activator.CreateInstance(value.GetType())!;
            // Entered before its members are copied, so a record that leads back to itself finds
            // this copy instead of recursing without end.
            copies[value] = record;
        }
        CopyMembers(value, record, copies);
        return record;
    }

    static bool HoldsReferences(Type type) =>
        TypeShape.Of(type).Members.Any(member => typeof(Node).IsAssignableFrom(member.Type) || typeof(Component).IsAssignableFrom(member.Type));

    static Delegate? CopyCalls(Delegate calls, Dictionary<object, object> copies)
    {
        // With two handlers from code and one authored call, only the authored one is carried
        // over; with none authored the result is null. Parts outside the tree are passed through
        // unchanged.
        Delegate? copied = null;
        foreach (Delegate call in calls.GetInvocationList())
        {
            if (call.Target is IAuthoredCall authored)
                copied = Delegate.Combine(copied, authored.CopyFor(part => copies.GetValueOrDefault(part, part)));
        }
        return copied;
    }
}
