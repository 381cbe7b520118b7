namespace Beaconry.Core;

/// <summary>The slot bus: the moments of a running machine. See <see cref="SlotsEvents"/>.</summary>
public abstract class SlotsEventDispatcher : EventBus<SlotsEventDispatcher>;
