using System.Numerics;
using Beaconry.Slots.Entities;

namespace Beaconry.Slots.Runtime;

/// <summary>A place on a reel, with the symbol that it holds.</summary>
public sealed class Segment : Component
{
    /// <summary>The row, counted from the first that shows; those above are negative.</summary>
    public int segIndex;

    public Reel? reel { get; internal set; }

    /// <summary>Covered by a symbol that belongs to another segment and reaches over several rows.</summary>
    public bool isFake { get; set; }
    public Symbol? symbol { get; set; }

    /// <summary>Held by the server's window.</summary>
    public bool Locked { get; set; }

    public bool IsVisible => segIndex >= 0 && segIndex < reel!.numVisible;
    public SymbolInfo SymbolInfo => Services.slotService.GetSymbolInfo(reel!.reelIndex, segIndex);

    public Symbol ChangeSymbolTo(SlotsWindow w, int symbolIndex) => ChangeSymbolTo(w, Spawn(w, symbolIndex).Get<Symbol>()!);

    public Symbol ChangeSymbolTo(SlotsWindow w, Symbol target)
    {
        DespawnSymbol(w.pool);
        Place(target.Node);
        (symbol, target.segment) = (target, this);
        return target;
    }

    public void DespawnSymbol(GameObjectPool pool)
    {
        if (symbol is not { } held)
            return;
        symbol = null;
        if (isFake)
        {
            isFake = false;
            return;
        }
        held.segment = null;
        held.skeletonGraphic.Color = Color.White;
        held.DeSpawn(pool);
    }

    /// <summary>Lays another symbol here that the segment knows nothing of.</summary>
    public Node AddOtherSymbol(SlotsWindow w, int symbolIndex)
    {
        Node other = Spawn(w, symbolIndex);
        Place(other);
        return other;
    }

    static Node Spawn(SlotsWindow w, int symbolIndex) => w.pool.Spawn(w.symbolAssetSet.symbols[symbolIndex])
        ?? throw new InvalidOperationException($"The pool of {w.Node.Name} does not know symbol {symbolIndex}.");

    void Place(Node node)
    {
        node.SetParent(Node);
        node.LocalPosition = default;
        node.Scale = Vector3.One;
    }
}
