namespace Beaconry.Slots.Entities;

/// <summary>A pair: tier and option of a pick, or where on the screen it was made.</summary>
public sealed record Coordinate<TKey, TValue>(TKey Key, TValue Value);
