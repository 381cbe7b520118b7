using System.Collections;

namespace Beaconry.Ui;

/// <summary>Drives something of a component along a curve, and can be hurried to the end.</summary>
public interface IRollAnimation<out T>
{
    void OnBegin();
    void Update(float time);
    void OnEnd(bool isSlam);
    bool IsValid();

    /// <summary>
    /// <paramref name="complete"/> hears, when the curve ends or is slammed, whether it ended early;
    /// <paramref name="update"/> the time in each step.
    /// </summary>
    void RollUp(float duration, Action<bool, T>? complete = null, Action<float>? update = null);

    /// <summary>Goes to the end within a moment.</summary>
    void Slam();
}

/// <inheritdoc cref="IRollAnimation{T}"/>
public abstract class RollCurveAnimator<T>(T host) : IRollAnimation<T>, IPause where T : Component
{
    protected readonly T host = host;

    bool _slamFlag;
    float _timer;
    Action<float>? _updateAction;
    Routine? rolling;
    Tween easing;

    protected float _duration { get; private set; }

    /// <summary>Seconds to value; the last key tells how long a roll should last.</summary>
    public Curve Curve { get; set; } = new();

    /// <summary>Seconds that a slam takes to the end.</summary>
    public float EaseTime { get; set; } = 0.2f;
    public virtual bool Pause { get; set; }

    public virtual void OnBegin() { }
    public virtual void Update(float time) => _updateAction?.Invoke(time);
    public virtual void OnEnd(bool isSlam) => Update(_duration);
    public virtual bool IsValid() => true;

    public virtual void RollUp(float duration, Action<bool, T>? complete = null, Action<float>? update = null)
    {
        if (duration == 0)
        {
            complete?.Invoke(true, host);
            return;
        }
        Stop();
        (_duration, _timer, _slamFlag, _updateAction) = (duration, 0, false, update);
        rolling = host.StartRoutine(Steps(complete));
    }

    public virtual void Slam() => _slamFlag = true;

    /// <summary>Leaves everything as it stands and calls nobody.</summary>
    public void Stop()
    {
        rolling?.Stop();
        easing.Kill();
    }

    IEnumerator Steps(Action<bool, T>? complete)
    {
        OnBegin();
        while (_timer < _duration && (Pause || !_slamFlag))
        {
            if (!Pause)
            {
                _timer += host.Game.Clock.Delta;
                Update(_timer);
            }
            yield return null;
        }
        if (_slamFlag)
        {
            float from = _timer;
            easing = Tween.Run(EaseTime, share => Update(_timer = from + (_duration - from) * (float)share))
                .For(host).OnDone(() => OnEnd(true));
        }
        else
            OnEnd(false);
        complete?.Invoke(_slamFlag, host);
    }
}

/// <summary>Rolls the number of a label.</summary>
public sealed class RollTextCurveAnimator(Label host) : RollCurveAnimator<Label>(host)
{
    ulong _from, _target;
    double _factor;
    Func<ulong, string> _handleFunc = null!;

    public void Set(Curve curve, ulong from, ulong target, Func<ulong, string> handleFunc) =>
        (Curve, _from, _target, _handleFunc) = (curve, from, target, handleFunc);

    public override void OnBegin() => _factor = (_target - _from) / (double)(Curve.Keys[^1].Value - Curve.Keys[0].Value);

    public override void Update(float time)
    {
        base.Update(time);
        host.Text = _handleFunc((ulong)(_from + _factor * (Curve.At(time) - Curve.Keys[0].Value)));
    }

    public override void OnEnd(bool isSlam)
    {
        base.OnEnd(isSlam);
        host.Text = _handleFunc(_target);
    }
}

/// <summary>Scales a node.</summary>
public sealed class RollRectTransformCurveAnimator(Component host) : RollCurveAnimator<Component>(host)
{
    public void Set(Curve curve) => Curve = curve;

    public override void Update(float time)
    {
        base.Update(time);
        host.Node.Scale = new(Curve.At(time));
    }
}

/// <summary>Changes the size of a label's letters.</summary>
public sealed class RollTextFontSizeCurveAnimator(Label host) : RollCurveAnimator<Label>(host)
{
    int _baseFontSize;

    public void Set(Curve curve, int baseFontSize) => (Curve, _baseFontSize) = (curve, baseFontSize);

    public override void Update(float time)
    {
        base.Update(time);
        host.FontSize = (int)(Curve.At(time) * _baseFontSize);
    }
}
