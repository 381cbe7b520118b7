using System.Numerics;
using Beaconry.Ui;

namespace Beaconry.Slots.Runtime;

/// <summary>Dynamite that flies from the reels to a safe.</summary>
public sealed class VaultnightAudioSettings : FeatureAudioSettings
{
    public float DynamiteShowDuration { get; set; } = 0.3f;
    public float DynamiteUpDuration { get; set; } = 0.75f;
    public float DynamiteOutScreenDuration { get; set; } = 0.75f;
    public Vector3 DynamiteOutScreenScaleUp { get; set; } = new(2.5f);

    /// <summary>Goes by the curve, not by the ease.</summary>
    public bool IsDynamiteOutScreenCurve { get; set; }
    public Ease DynamiteOutScreenEase { get; set; } = Ease.InOutSine;
    public Curve? DynamiteOutScreenCurve { get; set; }

    /// <summary>How high each reel's dynamite flies, and how finely its way is drawn.</summary>
    public List<float> DynamiteOutScreenArcHeights { get; set; } = [];
    public int DynamiteOutScreenArcPointCount { get; set; } = 10;
    public float DynamiteScaleUpDuration { get; set; } = 0.1f;

    public float ExplosionDeltaTimeWithWild { get; set; } = 0.5f;
    public float ExplosionDeltaTimeWithoutWild { get; set; } = 0.25f;
    public float PickDynamiteFlyDuration { get; set; } = 0.5f;

    public Audio? Hp1ExpandingAudio { get; set; }
    public Audio? DynamiteExplosionAudio { get; set; }
    public Audio? DynamiteToSafeAudio { get; set; }
    public Audio? JackpotDoorExplosionAudio { get; set; }
    public Audio? JackpotWindowExplosionAudio { get; set; }
    public Audio? PickSelectionAudio { get; set; }
    public Audio? PickReappearAudio { get; set; }
    public Audio? BaseFreeToPickAudio { get; set; }
}
