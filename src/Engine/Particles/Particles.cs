using System.Numerics;

namespace Engine;

/// <summary>Sends out many small pictures and lets them fly, turn and fade: one graphic with one mesh.</summary>
public class Particles : Graphic, IAnimated
{
    const float LongestStep = 1 / 30f;

    Particle[] all = [];
    int count;
    float waiting, emitted, due;
    bool isOn;
    Vector3 lastPlace;
    Dice? dice;

    /// <summary>What flies; without one, plain squares.</summary>
    public Sprite? Sprite { get; set; }

    /// <summary>Drawn as light that brightens what lies behind.</summary>
    public bool Additive { get; set; }

    /// <summary>The picture is a sheet of tiles, shown one after another over each life.</summary>
    public bool HasTiles { get; set; }
    public Vector2 Tiles { get; set; } = Vector2.One;

    /// <summary>Begins whenever the object appears, as if this many seconds had passed already.</summary>
    public bool Autoplay { get; set; } = true;
    public float Ahead { get; set; }

    /// <summary>Seconds before the first particle, and seconds of sending; a looping system sends for ever.</summary>
    public float Delay { get; set; }
    public float Duration { get; set; } = 1;
    public bool Loop { get; set; } = true;

    /// <summary>Off, nothing new is sent; what flies goes on.</summary>
    public bool Emits { get; set; } = true;

    /// <summary>Particles a second, over the seconds of sending; and how many leave at once at the start of each round.</summary>
    public CurveRange Rate { get; set; } = 10;
    public int Burst { get; set; }
    public int Max { get; set; } = 200;

    /// <summary>The rectangle in which they start.</summary>
    public Vector2 Area { get; set; }

    /// <summary>Where they fly to in degrees, 0 being right and 90 up, and how far apart the outermost fly.</summary>
    public float Direction { get; set; } = 90;
    public float Spread { get; set; } = 360;

    public CurveRange Life { get; set; } = 1;
    public CurveRange Speed { get; set; } = 100;

    /// <summary>Units a second gained every second, and the share of speed lost in one.</summary>
    public Vector2 Gravity { get; set; }
    public float Drag { get; set; }

    public CurveRange Size { get; set; } = 20;
    public float SizeFactor { get; set; } = 1;

    /// <summary>The size over a life, as a factor.</summary>
    public CurveRange Growth { get; set; } = 1;

    public CurveRange StartTurn { get; set; } = 0;

    /// <summary>Degrees a second over a life.</summary>
    public CurveRange Spin { get; set; } = 0;

    /// <summary>Degrees a second about their own upright axis, like a coin thrown into the air.</summary>
    public CurveRange Tumble { get; set; } = 0;

    /// <summary>The colour at the start; and what it is multiplied by over a life.</summary>
    public ColorRange Tint { get; set; } = Color.White;
    public ColorRange Fade { get; set; } = Color.White;

    /// <summary>What flies stays where it is while the node moves on.</summary>
    public bool Trails { get; set; }

    /// <summary>Those that fly now, the oldest first. What is written there counts.</summary>
    public Span<Particle> Live => all.AsSpan(0, count);

    /// <summary>Sending, or flying out after it was done; false once it was stopped.</summary>
    public bool IsPlaying => isOn && !IsPaused && (IsSending || count > 0);
    public bool IsPaused { get; private set; }

    bool IsSending => Loop || emitted < Duration;

    /// <summary>Starts sending, or goes on after a pause. Changes nothing while it is sending.</summary>
    public void Play(bool below = true)
    {
        foreach (Particles system in Group(below))
        {
            if (system.IsPaused)
                system.IsPaused = false;
            else if (!system.isOn || !system.IsSending)
                system.Start();
        }
    }

    /// <summary>Sends nothing more; what flies flies on to its end.</summary>
    public void Stop(bool below = true)
    {
        foreach (Particles system in Group(below))
        {
            system.isOn = false;
            system.IsPaused = false;
        }
    }

    public void Pause(bool below = true)
    {
        foreach (Particles system in Group(below))
            system.IsPaused = system.isOn;
    }

    /// <summary>Removes what flies.</summary>
    public void Clear()
    {
        count = 0;
        Redraw();
    }

    /// <summary>Starts anew, with all below, and jumps that many seconds ahead.</summary>
    public void Skip(float seconds)
    {
        foreach (Particles system in Group(below: true))
            system.Restart(seconds);
    }

    AnimationTurn IAnimated.Turn => AnimationTurn.Particles;

    void IAnimated.Animate(float seconds)
    {
        if (IsPaused || !isOn && count == 0)
            return;
        if (Trails)
            StayBehind();
        Advance(seconds);
        Redraw();
    }

    protected override void OnEnabled()
    {
        if (Autoplay)
            Restart(Ahead);
    }

    protected override void Fill(Mesh mesh)
    {
        mesh.Use(Sprite?.Texture, Additive);
        Rect whole = Sprite?.Uv ?? new(0, 0, 1, 1), shown = Shown(whole);
        foreach (ref readonly Particle particle in Live)
        {
            float age = Math.Min(1, particle.Age / particle.Life);
            Color color = particle.Color * Fade.At(age, particle.Chance);
            float size = particle.Size * Growth.At(age, particle.Chance) / 2;
            if (color.A <= 0 || size <= 0)
                continue;
            Rect uv = whole;
            if (HasTiles)
            {
                uv = Tile(whole, age);
                shown = Shown(uv);
            }
            float facing = FacingOf(particle);
            color = new(color.R * (0.7f + 0.3f * facing), color.G * (0.7f + 0.3f * facing), color.B * (0.7f + 0.3f * facing), color.A);
            (float sine, float cosine) = MathF.SinCos(particle.Turn * (MathF.PI / 180));
            // A picture that is not square keeps its shape; its longer side has the size.
            Vector2 shape = Sprite == null ? Vector2.One : Sprite.Size / (HasTiles ? Tiles : Vector2.One);
            shape *= size / Math.Max(shape.X, shape.Y);
            Vector2 right = new Vector2(cosine, sine) * (shape.X * facing), up = new Vector2(-sine, cosine) * shape.Y;
            // From -1 to 1 across the picture.
            Vector2 low = (shown.Min - uv.Min) / uv.Size * 2 - Vector2.One, high = (shown.Max - uv.Min) / uv.Size * 2 - Vector2.One;
            int first = mesh.Vertex(particle.At + right * low.X + up * low.Y, shown.Min, color);
            mesh.Vertex(particle.At + right * low.X + up * high.Y, new(shown.X, shown.Top), color);
            mesh.Vertex(particle.At + right * high.X + up * high.Y, shown.Max, color);
            mesh.Vertex(particle.At + right * high.X + up * low.Y, new(shown.Right, shown.Y), color);
            mesh.Triangle(first, first + 1, first + 2);
            mesh.Triangle(first, first + 2, first + 3);
        }
    }

    Rect Shown(Rect uv) => Sprite?.Texture.Shown(uv) ?? uv;

    /// <summary>How much of its face a tumbling picture shows; 1 is all.</summary>
    float FacingOf(in Particle particle)
    {
        float speed = Tumble.At(0, particle.Chance);
        return speed == 0 ? 1 : Math.Max(0.12f, Math.Abs(MathF.Cos((particle.Age * speed + particle.Chance * 360) * (MathF.PI / 180))));
    }

    /// <summary>From the upper left tile, row by row.</summary>
    Rect Tile(Rect whole, float age)
    {
        int columns = Math.Max(1, (int)Tiles.X), rows = Math.Max(1, (int)Tiles.Y);
        int tile = Math.Min((int)(age * columns * rows), columns * rows - 1);
        float width = whole.Width / columns, height = whole.Height / rows;
        return new(whole.X + tile % columns * width, whole.Top - (tile / columns + 1) * height, width, height);
    }

    void Restart(float ahead)
    {
        count = 0;
        Start();
        for (float left = ahead; left > 0; left -= LongestStep)
            Advance(Math.Min(left, LongestStep));
    }

    void Start()
    {
        isOn = true;
        IsPaused = false;
        waiting = Delay;
        emitted = due = 0;
        lastPlace = Node.WorldPosition;
        if (waiting <= 0)
            Send(Burst);
    }

    void Advance(float seconds)
    {
        Age(seconds);
        if (!isOn || !IsSending)
            return;
        if (waiting > 0)
        {
            waiting -= seconds;
            if (waiting > 0)
                return;
            seconds = -waiting;
            Send(Burst);
        }
        due += Emits ? Rate.At(emitted) * seconds : 0;
        emitted += seconds;
        if (Loop && emitted >= Duration && Duration > 0)
        {
            emitted %= Duration;
            Send(Burst);
        }
        Send((int)due);
        due -= (int)due;
    }

    void Age(float seconds)
    {
        float keep = Drag > 0 ? MathF.Exp(-Drag * seconds) : 1;
        int living = 0;
        for (int i = 0; i < count; i++)
        {
            ref Particle particle = ref all[i];
            particle.Age += seconds;
            if (particle.Age >= particle.Life)
                continue;
            particle.Velocity = (particle.Velocity + Gravity * seconds) * keep;
            particle.At += particle.Velocity * seconds;
            particle.Turn += Spin.At(particle.Age / particle.Life, particle.Chance) * seconds;
            all[living++] = particle;
        }
        count = living;
    }

    void Send(int number)
    {
        number = Emits ? Math.Min(number, Max - count) : 0;
        if (number <= 0)
            return;
        if (all.Length < count + number)
            Array.Resize(ref all, Math.Min(Max, Math.Max(count + number, all.Length * 2)));
        // Own dice: what looks random must not change how the game goes.
        dice ??= new(Node.Id + 1);
        for (; number > 0; number--)
        {
            float chance = dice.Float();
            float angle = (Direction + (dice.Float() - 0.5f) * Spread) * (MathF.PI / 180);
            (float sine, float cosine) = MathF.SinCos(angle);
            all[count++] = new()
            {
                At = new Vector2(dice.Float() - 0.5f, dice.Float() - 0.5f) * Area,
                Velocity = new Vector2(cosine, sine) * Speed.At(emitted, dice.Float()),
                Life = Math.Max(0.01f, Life.At(emitted, dice.Float())),
                Size = Size.At(emitted, dice.Float()) * SizeFactor,
                Turn = StartTurn.At(emitted, dice.Float()),
                Color = Tint.At(emitted, dice.Float()),
                Chance = chance,
            };
        }
    }

    void StayBehind()
    {
        Vector3 place = Node.WorldPosition;
        if (place == lastPlace)
            return;
        Vector3 old = Node.ToLocal(lastPlace);
        foreach (ref Particle particle in Live)
            particle.At += new Vector2(old.X, old.Y);
        lastPlace = place;
    }

    List<Particles> Group(bool below)
    {
        var group = new List<Particles>();
        if (below)
            Node.GetAllBelow(group, inactiveToo: true);
        else
            group.Add(this);
        return group;
    }
}
