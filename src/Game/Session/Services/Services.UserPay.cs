namespace Beaconry.Session;

public static partial class Services
{
    /// <summary>What the player has bought so far.</summary>
    public sealed class UserPay
    {
        /// <summary>Times bought, by product.</summary>
        public Dictionary<ulong, uint> goods = [];

        /// <summary>Purchases in all.</summary>
        public uint RechargeTimes;

        /// <summary>The offer for the first purchase is taken.</summary>
        public bool FirstRechageGiftBuy;

        public void Clear() => goods.Clear();
    }
}
