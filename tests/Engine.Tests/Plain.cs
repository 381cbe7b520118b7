namespace Engine.Tests;

/// <summary>A component that does nothing but exist.</summary>
public sealed class Plain : Component;
