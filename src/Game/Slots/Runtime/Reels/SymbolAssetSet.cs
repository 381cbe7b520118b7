namespace Beaconry.Slots.Runtime;

/// <summary>The symbols of a machine. A symbol's id is its place here.</summary>
public sealed class SymbolAssetSet
{
    public List<Node> symbols = [];
}
