namespace Beaconry.Slots.Runtime;

/// <summary>From the back to the front.</summary>
public enum ReelLayer { BaseLayer = 0, OverLayer = 1, WinLayer = 2, WinOverLayer = 3 }
