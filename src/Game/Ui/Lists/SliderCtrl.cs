using System.Numerics;

namespace Beaconry.Ui;

/// <summary>How a panel slides in, stays and folds away; its owner moves it.</summary>
public sealed class SliderCtrl : Component
{
    public Ease OpenEase = Ease.OutQuad, CloseEase = Ease.OutQuad;

    /// <summary>Which of the curves is in use; below 0 none.</summary>
    public int CurFadeInEase = -1, CurFadeOutEase = -1;
    public Dictionary<int, Curve> FadeInEaseDic = [], FadeOutEaseDic = [];
    public Curve? FadeInAnimationCurve, FadeOutAnimationCurve;

    public Node? Slider;
    public Vector3 startPos, endPos;
    public float OpenDuration = 0.7f, StayDuration = 2, FoldDuration = 0.8f;
    public GameButton? btn;

    bool _canClick;

    /// <summary>The button shows by its colour whether it is of use.</summary>
    public bool CanClick
    {
        get => _canClick;
        set
        {
            _canClick = value;
            btn?.useColorTint = value;
        }
    }
}
