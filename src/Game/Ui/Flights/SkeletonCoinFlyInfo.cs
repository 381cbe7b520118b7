using System.Numerics;

namespace Beaconry.Ui;

/// <summary>
/// Asks for coins or gems to fly to their balance; raise it with "PUBLIC_CURRENCY_EFFECT ". Positions are in the
/// world; those left at zero stay as they are.
/// </summary>
public sealed class SkeletonCoinFlyInfo
{
    public const string Coins = "Coins", Gems = "Gems";

    /// <summary>What <see cref="start_fly_ani"/> says to fly without appearing first.</summary>
    public const int AtOnce = -1;

    /// <summary>One flight for each name at a time; a second request joins the first.</summary>
    public string feature_name = "";

    public Vector3 start_pos, end_pos;

    /// <summary>Bends the way.</summary>
    public Vector3 contorll_pos;

    /// <summary><see cref="Coins"/> or <see cref="Gems"/>.</summary>
    public string coin_type = Coins;

    /// <summary>What the balance grows by on arrival.</summary>
    public ulong incrementValue;

    /// <summary>0 lets the coins appear first, <see cref="AtOnce"/> doesn't.</summary>
    public int start_fly_ani;

    /// <summary>Plays the flight; known once it was asked for.</summary>
    public SkeletonCoinFly? coin_fly_view;

    /// <summary>Size of the leading coin when it starts.</summary>
    public float startScale = 1;
    public long instance_id;
    public HightLightView? highLight;
}
