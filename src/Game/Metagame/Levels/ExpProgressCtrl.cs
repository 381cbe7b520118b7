using System.Collections;
using System.Globalization;

namespace Beaconry.Metagame;

/// <summary>
/// The bar that fills with the player's experience: a bone of a skeleton marks its end. Each time it is full it raises
/// "LEVEL_UP".
/// </summary>
public sealed class ExpProgressCtrl : UIPanel
{
    /// <summary>Shows the fill in percent.</summary>
    public Label desc = null!;
    public SkeletonView expSkel = null!;
    public string boneName = "";

    /// <summary>The bone's x with a full and with an empty bar.</summary>
    public float maxValue = 3, minValue;

    /// <summary>Played with each gain.</summary>
    public AnimationRef progressRef;
    public float duration = 0.5f;

    Bone? bone;
    float unit;

    // The level and fill on screen; the player's own may be ahead while the bar moves.
    uint _currentLvl;
    float _currentProgress;
    bool isFilling;

    static PlayerService Player => Services.playerService;

    protected override void OnCreated() => bone = expSkel.Bone(boneName);

    protected override void OnEnabled()
    {
        if (Player.LevelMap.Count == 0)
            return;
        GlobalDispatcher.AddListener(EventName.GET_EXP, OnGetExp);
        unit = maxValue - minValue;
        isFilling = false;
        (_currentLvl, float share) = Reached(Player.Level);
        SetProgress(share);
    }

    protected override void OnDisabled() => GlobalDispatcher.RmvListener(EventName.GET_EXP, OnGetExp);

    /// <summary>The level that the experience reaches, counted from one that it is known to have, and the share of the next.</summary>
    static (uint Level, float Share) Reached(uint level)
    {
        Dictionary<ulong, LevelConf> levels = Player.LevelMap;
        ulong exp = Player.Exp;
        while (levels.TryGetValue(level, out LevelConf conf) && exp >= conf.MinExp + conf.SteppingExp && levels.ContainsKey(level + 1))
            level++;
        return levels.TryGetValue(level, out LevelConf own) && own.SteppingExp > 0 && exp >= own.MinExp
            ? (level, Math.Min(1, (exp - own.MinExp) / (float)own.SteppingExp))
            : (level, 0);
    }

    void SetProgress(float share)
    {
        _currentProgress = share;
        bone?.X = minValue + unit * share;
        desc.Text = string.Create(CultureInfo.InvariantCulture, $"{MathF.Floor(share * 100):0}%");
    }

    void OnGetExp()
    {
        if (progressRef.Name != null)
            expSkel.Play(progressRef.Name);
        if (isFilling)
            return; // the bar sees by itself that there is more
        isFilling = true;
        StartRoutine(Fill());
    }

    IEnumerator Fill()
    {
        (uint level, float share) = Reached(_currentLvl);
        float total = level - _currentLvl + share - _currentProgress;
        while (level > _currentLvl)
        {
            float end = level - _currentLvl + share, seconds = (1 - end + MathF.Floor(end)) / end * duration;
            yield return Move(1, seconds);
            _currentLvl++;
            SetProgress(0);
            GlobalDispatcher.Dispatch(EventName.LEVEL_UP);
            (level, share) = Reached(_currentLvl);
        }
        yield return Move(share, total > 0 ? share * ((share - _currentProgress) / total * duration) : 0);
        isFilling = false;
        if (Reached(_currentLvl) != (_currentLvl, _currentProgress))
            OnGetExp();
    }

    IEnumerator Move(float to, float seconds)
    {
        float from = _currentProgress;
        for (float passed = 0; passed < seconds; passed += Game.Clock.Delta)
        {
            SetProgress(float.Lerp(from, to, Math.Clamp(passed / seconds, 0, 1)));
            yield return null;
        }
        SetProgress(to);
    }
}

/// <summary>Raises "LEVEL_UP" where there is no bar to fill.</summary>
public sealed class ExpCtrlPortrait : UIPanel
{
    uint currentLv;

    protected override void OnEnabled()
    {
        currentLv = Services.playerService.Level;
        GlobalDispatcher.AddListener(EventName.GET_EXP, OnGetExp);
    }

    protected override void OnDisabled() => GlobalDispatcher.RmvListener(EventName.GET_EXP, OnGetExp);

    void OnGetExp()
    {
        if (currentLv == Services.playerService.Level)
            return;
        currentLv = Services.playerService.Level;
        GlobalDispatcher.Dispatch(EventName.LEVEL_UP);
    }
}
