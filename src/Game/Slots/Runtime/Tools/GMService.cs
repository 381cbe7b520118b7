namespace Beaconry.Slots.Runtime;

/// <summary>Holds the records of the tools for the return rate.</summary>
public sealed class GMService;
