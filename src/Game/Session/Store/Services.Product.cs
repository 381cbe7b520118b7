namespace Beaconry.Session;

public static partial class Services
{
    /// <summary>Something that a shop of an activity gives for its own points.</summary>
    public sealed class Product
    {
        public uint ID { get; set; }
        public string Title { get; set; } = "";
        public uint Tab { get; set; }
        public uint PayType { get; set; }
        public ulong Val { get; set; }
        public uint Feature { get; set; }
        public List<RewardData> Rewards { get; set; } = [];
        public ulong EndTime { get; set; }
    }
}
