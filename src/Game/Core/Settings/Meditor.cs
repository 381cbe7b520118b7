namespace Beaconry.Core;

public interface IMeditor;

/// <summary>Base of the components that content files configure.</summary>
public abstract class Meditor : Component, IMeditor;
