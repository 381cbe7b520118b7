using Beaconry.Slots.Entities;

namespace Beaconry.Slots.Runtime;

/// <param name="ReelList">Reels that are anticipated, from the left.</param>
/// <param name="SymbolList">Cells whose symbols are hit when they land, reel by reel.</param>
public sealed record HyperSpinResult(List<int> ReelList, List<Cell> SymbolList);
