/*
 * Groups tuning values for reels whose symbol count varies, with a separate set for a top symbol.
 * It holds no logic and checks nothing: lists start empty, so a machine has to fill them.
 */
using System.Numerics;

namespace Beaconry.Slots.Runtime;

/// <summary>Reels that show another number of symbols with each spin.</summary>
public sealed class MegaWaysSettings
{
    public List<Vector4> segmentReplaceRule = [];
    public List<int> reelSegmentCount = [];
    /// <summary>
    /// Nothing here ties an entry's place in the list to its num, or keeps two entries from having
    /// the same num.
    /// </summary>
    public List<IrregularSymbolData> symbolDataList = [];
    public List<float> reelStartDelay = [];
    public List<float> symbolBreakDelay = [];
    public Ease startCurve;
    public float buckUpOffset = 50;
    public float buckUpAcceDuration = 0.2f;
    public float rollSpeed = 4000;
    public Ease endCurve;
    public int bounceOffset = 120;
    public float bounceDuration = 0.15f;
    public float bottomRespawnDis = 50;
    public int numSpinBy = 10;
    public int numSpinByAdd = 1;
    public float breakfallDuration = 1;
    /// <summary>
    /// May be null, unlike the lists, so test it before use.
    /// </summary>
    public IrregularSymbolData? topSymbolData;
    public float topSymbolMoveDis, topSymbolMoveDuring, topSymbolMoveDelay, topSymbolMoveDelayAdd;
    public Ease topSymbolInCurve, topSymbolOutCurve;
    public float topSymbolRollTime, topSymbolBreakDelay;
}

/// <summary>How large a symbol is when its reel shows so many.</summary>
public sealed class IrregularSymbolData
{
    public int num;
    public Vector2 size;
    public string skin = "";
}
