/*
 * Holds the sounds of expanding, sticky wilds; a clip may be null, and stickyWildLands starts
 * empty.
 */
using Beaconry.Ui;

namespace Beaconry.Slots.Runtime;

/// <summary>Wilds that expand and stay.</summary>
public sealed class ChristmasAudioSettings : FeatureAudioSettings
{
    public Audio? stickyWildCountDown, wildExpanding, wildExpandingTrigger, stickyWildWin;
    public List<Audio> stickyWildLands = [];
}
