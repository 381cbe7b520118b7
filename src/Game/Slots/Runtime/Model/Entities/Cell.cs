namespace Beaconry.Slots.Entities;

/// <summary>A place in the window: reel 0 is the leftmost, row 0 the first that shows, rows above it are negative.</summary>
public readonly record struct Cell(int Reel, int Row);
