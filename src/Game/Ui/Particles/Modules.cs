namespace Beaconry.Ui;

public enum SimulationSpace { Local = 0, World = 1 }
public enum ShapeType { None = 0, Circle = 10 }

/// <summary>How particles begin, and how long they are sent.</summary>
public sealed class MainModule
{
    public ColorRange startColor = Color.White;

    /// <summary>Units per second that the upward speed loses each second.</summary>
    public float gravity;
    public SimulationSpace simulationSpace;
    public CurveRange startRotation = 0;
    public float duration = 1;
    public bool loop;
    public CurveRange startDelay = 0, startLifetime = 1, startSpeed = 0, startSize = 1;
}

/// <summary>When particles come: every so many seconds, and every so many units of the way that the emitter goes.</summary>
public sealed class EmissionModule
{
    public CurveRange rateOverTime = 0, rateOverDistance = 0;
}

/// <summary>Where particles come up around the emitter, and that they fly outwards.</summary>
public sealed class ShapeModule
{
    public bool enabled;
    public ShapeType shapeType;
    public float radius;

    /// <summary>The share of the radius that stays free in the middle.</summary>
    public float radiusThickness;
}

public sealed class ColorOverLifetimeModule
{
    public bool enabled;
    public ColorRange color = Color.White;
}

public sealed class RotationOverLifetimeModule
{
    public bool enabled;
    public CurveRange z = 0;
}

public sealed class SizeOverLifetimeModule
{
    public bool enabled;
    public CurveRange size = 1;
}
