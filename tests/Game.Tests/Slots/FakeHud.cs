/*
 * Implements ISlotsToApp at run time through DispatchProxy, so the interface's members need not be
 * written out. Calls on the proxy arrive in Invoke, which serves the spin button and the spin
 * flags itself, logs other calls in Calls and replies from Answers or with a default.
 */
using System.Reflection;
using Beaconry.Slots.Runtime;

namespace Beaconry.Slots.Tests;

/// <summary>Stands around a machine in place of the game: keeps the spin button's listeners and notes every other call.</summary>
public class FakeHud : DispatchProxy
{
    readonly List<Action<PointerData?>> listeners = [];

    public static (ISlotsToApp App, FakeHud Hud) Make()
    {
        // Create makes one object that is both the interface and a FakeHud, so the two results
        // share their state.
        ISlotsToApp app = Create<ISlotsToApp, FakeHud>();
        return (app, (FakeHud)(object)app);
    }

    public bool CanSpin { get; set; } = true;
    public bool IsTurboSpin { get; set; }
    public List<string> Calls { get; } = [];

    /// <summary>What it says, by the name of the question.</summary>
    public Dictionary<string, Func<object?[], object?>> Answers { get; } = [];

    public void Press()
    {
        // Goes through a copy, since a listener may remove itself while it is called, which would
        // break the loop over the list.
        foreach (Action<PointerData?> listener in listeners.ToArray())
            listener(null);
    }

    protected override object? Invoke(MethodInfo? method, object?[]? args)
    {
        switch (method!.Name)
        {
            case nameof(ISlotsToApp.AddSpinBtnListener):
                listeners.Add((Action<PointerData?>)args![0]!);
                break;
            case nameof(ISlotsToApp.RmvSpinBtnListener):
                listeners.Remove((Action<PointerData?>)args![0]!);
                break;
            case nameof(ISlotsToApp.CanSpin):
                return CanSpin;
            // A property read arrives as a call of its getter, hence the prefix.
            case "get_" + nameof(ISlotsToApp.IsTurboSpin):
                return IsTurboSpin;
            default:
                Calls.Add(method.Name);
                if (Answers.TryGetValue(method.Name, out Func<object?[], object?>? answer))
                    return answer(args!);
                break;
        }
        // Value types get their default, such as false for a bool. Reflection counts void as a
        // value type too, so it is excluded.
        return method.ReturnType is { IsValueType: true } type && type != typeof(void) ? Activator.CreateInstance(type) : null;
    }
}
