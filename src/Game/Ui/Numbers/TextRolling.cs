using System.Collections;

namespace Beaconry.Ui;

/// <summary>Something that can be held in the middle of its movement.</summary>
public interface IPause
{
    bool Pause { get; set; }
}

/// <summary>
/// A number that counts up or down to its new value. Coins come as 64-bit values, small counts as 32-bit ones;
/// one text uses one of the two forms.
/// </summary>
public class TextRolling : Component, IPause
{
    /// <summary>After each change of the text.</summary>
    public Action? updated;

    /// <summary>The label on the same node when neither is set.</summary>
    public Label? text;
    public Label? textMesh;

    /// <summary>"1,234,567"</summary>
    public bool split;

    /// <summary>"1.23M"</summary>
    public bool useUnit;

    /// <summary>A roll that ends at 0 leaves no text.</summary>
    public bool ZeroClear;
    public string prefix = "";
    public string suffix = "";

    ulong _currentValue, _targetValue;
    int _currentIntValue, _targetIntValue;
    Routine? rolling;
    float elapsed, duration;

    public virtual bool Pause { get; set; }

    /// <summary>Called once, when the roll at hand or the next one completes.</summary>
    public Action? CompleteCallBack { get; set; }

    public ulong TargetValue => _targetValue;
    public int TargetIntValue => _targetIntValue;

    public void SetTo(ulong value)
    {
        _currentValue = _targetValue = value;
        SetText();
    }

    public void SetTo(int value)
    {
        _currentIntValue = _targetIntValue = value;
        SetText();
    }

    public void RollTo(ulong value, float second)
    {
        Stop();
        _targetValue = value;
        Roll(second);
    }

    public void RollTo(int value, float second)
    {
        Stop();
        _targetIntValue = value;
        Roll(second);
    }

    /// <summary>Adds to the target. A roll under way takes at least the time that it had left.</summary>
    public void RollAdd(ulong value, float second) => RollTo(_targetValue + value, MathF.Max(second, duration - elapsed));

    /// <inheritdoc cref="RollAdd(ulong, float)"/>
    public void RollAdd(int value, float second) => RollTo(_targetIntValue + value, MathF.Max(second, duration - elapsed));

    /// <summary>Holds the number that it shows; nobody is called.</summary>
    public void Stop()
    {
        rolling?.Stop();
        rolling = null;
    }

    /// <summary>Completes at once.</summary>
    public void Slam()
    {
        Arrive();
        Action? call = CompleteCallBack;
        CompleteCallBack = null;
        call?.Invoke();
    }

    ulong Value => _currentValue != 0 ? _currentValue : (ulong)_currentIntValue;

    /// <summary>The number at this moment as it is to be read.</summary>
    protected string Number => Utilities.GetCoinStr(Value, split, useUnit);

    public virtual void SetText()
    {
        if (text == null && textMesh == null)
            text = Node.Get<Label>();
        // Most numbers are plain coins, and those that roll must leave no garbage.
        if (split && !useUnit && prefix == "" && suffix == "")
        {
            text?.SetNumber(Value);
            textMesh?.SetNumber(Value);
        }
        else
        {
            string shown = prefix + Number + suffix;
            text?.Text = shown;
            textMesh?.Text = shown;
        }
        updated?.Invoke();
    }

    public virtual void Clear() => text?.Text = "";

    // What is hidden in the middle of a roll shows the right number when it comes back.
    protected override void OnDisabled()
    {
        if (rolling != null)
            Arrive();
    }

    void Roll(float second)
    {
        if (second > 0 && IsActive)
            rolling = StartRoutine(Steps(second));
        else
            Slam();
    }

    IEnumerator Steps(float second)
    {
        (elapsed, duration) = (0, second);
        ulong start = _currentValue;
        int startInt = _currentIntValue;
        double way = (long)(_targetValue - start), wayInt = _targetIntValue - startInt;
        while (elapsed < duration)
        {
            if (!Pause)
            {
                elapsed = MathF.Min(elapsed + Game.Clock.Delta, duration);
                double share = elapsed / duration;
                _currentValue = (ulong)(start + share * way);
                _currentIntValue = startInt + (int)(share * wayInt);
                SetText();
            }
            yield return null;
        }
        Slam();
    }

    void Arrive()
    {
        Stop();
        elapsed = duration = 0;
        _currentValue = _targetValue;
        _currentIntValue = _targetIntValue;
        if (ZeroClear && _targetValue == 0 && _targetIntValue == 0)
            Clear();
        else
            SetText();
    }
}
