/*
 * Looks up by reflection which hook methods a component class overrides and caches the answer per
 * type. Component.AttachTo stores the result, and Component.Run returns at once when a hook's bit
 * is missing.
 */
using System.Collections.Concurrent;
using System.Reflection;

namespace Engine;

[Flags]
internal enum HookKinds { None = 0, Created = 1, Enabled = 2, Started = 4, Frame = 8, LateFrame = 16, Disabled = 32, Destroyed = 64 }

/// <summary>Which hooks a class really overrides, so that a frame visits only components that do something.</summary>
internal static class HookTable
{
    static readonly ConcurrentDictionary<Type, HookKinds> known = new();

    public static HookKinds Of(Type type) => known.GetOrAdd(type, Read);

    static HookKinds Read(Type type)
    {
        HookKinds found = HookKinds.None;
        foreach (HookKinds kind in Enum.GetValues<HookKinds>())
        {
            // The enum name is half the method name: LateFrame finds OnLateFrame. Renaming only
            // one of them silently drops the hook.
            MethodInfo? method = type.GetMethod("On" + kind, BindingFlags.Instance | BindingFlags.NonPublic | BindingFlags.Public, []);
            if (method != null && method.DeclaringType != typeof(Component))
                found |= kind;
        }
        return found;
    }
}
