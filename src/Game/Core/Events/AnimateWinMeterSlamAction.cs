namespace Beaconry.Core;

/// <summary>Finishes the win meter's roll-up at once.</summary>
public delegate void AnimateWinMeterSlamAction();
