namespace Engine;

/// <summary>What each further round of a tween does.</summary>
public enum LoopKind
{
    Restart,
    BackAndForth,

    /// <summary>Goes on from where the round before ended.</summary>
    AddUp,
}
