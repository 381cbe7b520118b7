using System.Numerics;

namespace Beaconry.Lobby;

/// <summary>The coins that spray out of the win meter while it rolls. Each machine may give them its own look.</summary>
public sealed class WinMeterEffController : Component
{
    public Speaker? audioSource;

    /// <summary>By ratio of win to bet, from the smallest: the jets, and whether they are heard.</summary>
    public OrderedDictionary<float, Particles> efObjs = [];
    public OrderedDictionary<float, bool> playAudio = [];

    /// <summary>The particles that a machine dresses.</summary>
    public List<Particles> UIParticles = [];

    readonly List<(float Size, CurveRange Spin, Sprite? Sprite)> own = [];

    protected override void OnCreated()
    {
        foreach (Particles particles in UIParticles)
            own.Add((particles.SizeFactor, particles.Spin, particles.Sprite));
    }

    /// <summary>A machine without a look for them has no jets.</summary>
    public void Init(WinMeterEffControllerConfig? config)
    {
        for (int i = 0; i < UIParticles.Count; i++)
        {
            Particles particles = UIParticles[i];
            particles.Visible = config != null;
            if (config == null)
                continue;
            particles.HasTiles = config.isSequence;
            if (config.isSequence)
                particles.Tiles = config.SequenceCount;
            particles.SizeFactor = own[i].Size * (config.overrideSize ? config.scale : 1);
            particles.Spin = config.overrideRotation ? config.rotationOverLifetime : own[i].Spin;
            particles.Sprite = config.texture ?? own[i].Sprite;
        }
    }
}

/// <summary>How the win meter's coins look in one machine.</summary>
public sealed class WinMeterEffControllerConfig
{
    public Sprite? texture;

    /// <summary>The picture is a sheet of so many steps across and down.</summary>
    public bool isSequence;
    public Vector2 SequenceCount = Vector2.One;

    public bool overrideSize;
    public float scale = 1;

    public bool overrideRotation;
    public CurveRange rotationOverLifetime = 0;
}
