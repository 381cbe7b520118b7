using Beaconry.Slots.Entities;

namespace Beaconry.Slots.Contexts;

/// <summary>The window that a machine goes back to at this bet.</summary>
public sealed class WindowContext(ulong betMultiplier, ReelPictureInfo window, List<ReelStripInfo> strips) : Context(betMultiplier, window, strips);
