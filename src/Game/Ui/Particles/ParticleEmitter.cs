/*
 * Plays a pool of particles, while a subclass supplies the emitter's place and the means to show,
 * place, tint, size and turn one. Play draws the looks of each particle and the first intervals.
 * From then on OnFrame waits out the delay, lets Emit send particles while the duration lasts, and
 * afterwards only moves what still flies. Emit decides when a particle is due, EmitOne starts it,
 * and Advance moves and ages the living and hides the dead. The end of the duration leaves
 * IsPlaying true; Stop ends it.
 */
using System.Numerics;

namespace Beaconry.Ui;

/// <summary>One particle of a fixed pool; it is shown, moved and hidden again and again.</summary>
public abstract class ParticleData
{
    /// <summary>
    /// _remainingLifetime counts down to 0, which means dead; remainingLifetime keeps the full
    /// span, so that the two give the age. Size, startRotation and color last from one Play to the
    /// next.
    /// </summary>
    internal float size, startRotation, rotation, _remainingLifetime, remainingLifetime;
    internal Color color;
    internal Vector3 position, velocity;
}

/// <summary>
/// Moves a fixed pool of things as particles. They are used in turn, all but the last, so nothing is made while it plays.
/// </summary>
public abstract class ParticleEmitter<T> : Component where T : ParticleData
{
    public List<T> particleDatas = [];

    /// <summary>The emitter is where this is.</summary>
    public Node? followTarget;

    public MainModule mainModule = new();
    public EmissionModule emissionModule = new();
    public ShapeModule shapeModule = new();
    public ColorOverLifetimeModule colorOverLifetimeModule = new();
    public RotationOverLifetimeModule rotationOverLifetimeModule = new();
    public SizeOverLifetimeModule sizeOverLifetimeModule = new();

    int emitIndex;
    float _duration, _startDelay;

    // Each is the present interval and what is left of it; there is no such emission at 0.
    float _rateOverTime, __rateOverTime, _rateOverDistance, __rateOverDistance;
    Vector3 lastPos;

    public bool IsPlaying { get; protected set; }

    protected abstract Vector3 TargetPosition { get; }
    /// <summary>
    /// Advance calls this with false for each dead particle every time, so an override must bear
    /// repeated calls.
    /// </summary>
    protected abstract void Show(T particle, bool on);
    protected abstract void Place(T particle);
    protected abstract void Tint(T particle, Color color);
    protected abstract void Resize(T particle, float scale);
    protected abstract void Rotate(T particle, float turn);

    public virtual void Play()
    {
        IsPlaying = true;
        if (particleDatas.Count == 0)
            return;
        // Drawn once for each Play and not at emission: a particle that is used again looks as it
        // did before.
        foreach (T particle in particleDatas)
        {
            particle.size = AnyOf(mainModule.startSize, Chance);
            particle.startRotation = AnyOf(mainModule.startRotation, Chance);
            particle.color = mainModule.startColor.At(Chance, Chance);
        }
        _duration = mainModule.duration;
        _startDelay = AnyOf(mainModule.startDelay, 0);
        _rateOverTime = __rateOverTime = AnyOf(emissionModule.rateOverTime, 0);
        _rateOverDistance = __rateOverDistance = AnyOf(emissionModule.rateOverDistance, 0);
        lastPos = TargetPosition;
    }

    /// <summary>What flies stays where it is.</summary>
    public virtual void Stop() => IsPlaying = false;

    float Chance => Game.Dice.Float();

    /// <summary>Anywhere within the range.</summary>
    float AnyOf(CurveRange range, float time) => range.At(time, Chance);

    /// <summary>The share of the emission that is over; one without end is always at its start.</summary>
    float SystemTime => 1 - _duration / mainModule.duration;

    protected override void OnFrame()
    {
        if (!IsPlaying || particleDatas.Count == 0)
            return;
        float seconds = Game.Clock.Delta;
        // During the delay Advance does not run, so particles left from an earlier Play hang
        // still.
        if (_startDelay > 0)
            _startDelay -= seconds;
        else if (!mainModule.loop && _duration <= 0)
            Advance(seconds);
        else
        {
            if (!mainModule.loop)
                _duration -= seconds;
            Emit(seconds);
        }

        // The interval runs down a second time here; rates are set with that in mind.
        if (_rateOverTime > 0)
            __rateOverTime -= seconds;
        Vector3 place = TargetPosition;
        if (_rateOverDistance > 0)
            __rateOverDistance -= Vector3.Distance(place, lastPos);
        lastPos = place;
    }

    void Emit(float seconds)
    {
        while (_rateOverTime > 0)
        {
            float left = __rateOverTime;
            if (seconds < left)
            {
                __rateOverTime = left - seconds;
                Advance(seconds);
                break;
            }
            // The next interval is read at the present SystemTime, so a curve can change the rate
            // as the emission goes on. A 0 ends emission by time until the next Play.
            _rateOverTime = __rateOverTime = AnyOf(emissionModule.rateOverTime, SystemTime);
            seconds -= left;
            Advance(seconds);
            EmitOne();
        }
        if (_rateOverDistance <= 0)
            return;
        // OnFrame takes off the distance after Emit, so a particle falls due one frame after the
        // way was covered. One comes per frame at most, and the new interval starts in full: with
        // 10 units set and 35 covered in a frame, one particle comes, not three.
        bool isDue = __rateOverDistance <= 0;
        if (isDue)
            _rateOverDistance = __rateOverDistance = AnyOf(emissionModule.rateOverDistance, SystemTime);
        Advance(seconds);
        if (isDue)
            EmitOne();
    }

    void EmitOne()
    {
        T particle = particleDatas[emitIndex];
        // With 5 particles the index goes 0, 1, 2, 3, 0. One that still flies when its turn comes
        // is started afresh. A pool of one uses its only particle.
        emitIndex = emitIndex < particleDatas.Count - 2 ? emitIndex + 1 : 0;
        particle._remainingLifetime = particle.remainingLifetime = mainModule.startLifetime.At(SystemTime);
        Show(particle, true);
        Tint(particle, particle.color);
        Resize(particle, particle.size);
        Rotate(particle, particle.startRotation);
        particle.rotation = AnyOf(rotationOverLifetimeModule.z, 0);
        if (!shapeModule.enabled || shapeModule.shapeType != ShapeType.Circle)
            return;
        (float sine, float cosine) = MathF.SinCos(Game.Dice.Int(0, 360));
        Vector3 way = new(sine, cosine, 0);
        // With a radius of 100 and a radiusThickness of 0.4, particles start 40 to 100 units from
        // the emitter.
        particle.position = TargetPosition + way * Game.Dice.Float(shapeModule.radiusThickness * shapeModule.radius, shapeModule.radius);
        particle.velocity = way * mainModule.startSpeed.At(SystemTime);
        Place(particle);
    }

    void Advance(float seconds)
    {
        foreach (T particle in particleDatas)
        {
            // This check also guards the division below: a particle that was never sent has a full
            // lifetime of 0 and stops here.
            if (particle._remainingLifetime <= 0)
            {
                particle._remainingLifetime = 0;
                Show(particle, false);
                continue;
            }
            particle.position += particle.velocity * seconds;
            particle.velocity.Y -= mainModule.gravity * seconds;
            Place(particle);
            // Age comes before the time is taken off, so the first step sees age 0. With 0.5 of 2
            // seconds left it is 0.75.
            Age(particle, 1 - particle._remainingLifetime / particle.remainingLifetime);
            particle._remainingLifetime -= seconds;
        }
    }

    void Age(T particle, float age)
    {
        if (colorOverLifetimeModule.enabled)
            Tint(particle, colorOverLifetimeModule.color.At(age, Chance));
        if (sizeOverLifetimeModule.enabled)
            Resize(particle, particle.size * AnyOf(sizeOverLifetimeModule.size, age));
        if (!rotationOverLifetimeModule.enabled)
            return;
        CurveRange spin = rotationOverLifetimeModule.z;
        // A curve gives the turn at this age. Otherwise the turn drawn at emission is spread
        // evenly over the life: 90 at age 0.5 adds 45.
        Rotate(particle, particle.startRotation + (spin.Mode == CurveRange.Kind.Curve ? AnyOf(spin, age) : particle.rotation * age));
    }
}
