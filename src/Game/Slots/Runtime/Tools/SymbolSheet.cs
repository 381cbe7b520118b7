/*
 * Clones the symbol templates into a centred grid when it is created, and keeps the copies in
 * shown so that Play can animate them together.
 */
using System.Numerics;

namespace Beaconry.Slots.Runtime;

/// <summary>Shows all symbols of a machine side by side and plays their animations: to look at while making them.</summary>
public sealed class SymbolSheet : Component
{
    [Needed] public SymbolAssetSet symbols = null!;
    public int columns = 7;
    public Vector2 cell = new(270, 246);

    readonly List<Symbol> shown = [];

    protected override void OnCreated()
    {
        // Rounds up, so a last row that is not full still counts: 16 symbols in 7 columns give 22
        // / 7 = 3 rows.
        int rows = (symbols.symbols.Count + columns - 1) / columns;
        foreach (Node template in symbols.symbols)
        {
            int column = shown.Count % columns, row = shown.Count / columns;
            Node symbol = template.Clone(Node);
            // Offsets run evenly around zero: with 7 columns from -3 to 3 cells. Rows count
            // downwards, so row is subtracted.
            symbol.AnchoredPosition = new Vector2(column - (columns - 1) / 2f, (rows - 1) / 2f - row) * cell;
            shown.Add(symbol.Get<Symbol>()!);
        }
    }

    public void Play(AnimationType animation, bool loop)
    {
        foreach (Symbol symbol in shown)
        {
            symbol.Play(animation, loop, forceReplay: true);
            // A single animation is followed by the idle loop; a looping one needs no successor.
            if (!loop)
                symbol.AddAnimation(AnimationType.Idle, loop: true);
        }
    }
}
