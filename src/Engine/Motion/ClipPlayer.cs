namespace Engine;

/// <summary>What a player does at the end of its clip.</summary>
public enum Wrap
{
    /// <summary>Stays at the end and never stops by itself.</summary>
    Hold,
    Loop,

    /// <summary>Stops.</summary>
    None,
}

/// <summary>Plays clips: authored movements of a whole screen. While its object is inactive it stands still.</summary>
public sealed class ClipPlayer : Component, IAnimated
{
    (ClipLine Line, object Target)[] lines = [];
    Switch[] switches = [];
    Clip? bound;
    float time;
    bool isOn, isPaused, isFresh, raisesSignals;

    // Changes with every play and stop, so that a signal may do either.
    int run;

    public Clip? Clip { get; set; }

    /// <summary>Clips that can be played by name.</summary>
    public Dictionary<string, Clip> Clips { get; set; } = [];

    /// <summary>What the signals of the clips call, by their names.</summary>
    public Dictionary<string, Action?> Signals { get; set; } = [];

    public bool PlayOnEnable { get; set; }
    public Wrap Wrap { get; set; } = Wrap.None;

    /// <summary>Seconds into the clip. Setting it raises none of the signals between; see <see cref="Apply"/>.</summary>
    public float Time { get => time; set => (time, isFresh) = (value, true); }

    public bool IsPlaying => isOn && !isPaused;

    /// <summary>The clip ended or was stopped. Being replaced by another one is no stop.</summary>
    public Action<ClipPlayer>? Stopped { get; set; }

    /// <summary>Every signal's name as it is passed.</summary>
    public Action<string>? Signalled { get; set; }

    public bool Has(string name) => Clips.ContainsKey(name);

    /// <summary>Of a clip by name, or of the present one; 0 without it.</summary>
    public float Length(string? name = null) => (name == null ? Clip : Clips.GetValueOrDefault(name))?.Length ?? 0;

    /// <summary>Plays a clip from its start. Many are optional: a missing one does nothing.</summary>
    public void Play(string name)
    {
        if (Clips.TryGetValue(name, out Clip? clip))
            Play(clip);
    }

    /// <summary>Plays a clip, or the present one, from its start.</summary>
    /// <param name="signals">Whether it raises its signals.</param>
    public void Play(Clip? clip = null, bool signals = true)
    {
        if ((clip ?? Clip) is not { } played)
            return;
        run++;
        SwitchOff();
        Clip = played;
        Bind();
        (time, isOn, isPaused, isFresh, raisesSignals) = (0, true, false, true, signals);
    }

    /// <summary>Ends the clip where it stands.</summary>
    public void Stop()
    {
        if (!isOn)
            return;
        run++;
        isOn = isPaused = false;
        SwitchOff();
        Stopped?.Invoke(this);
    }

    public void Pause() => isPaused = isOn;
    public void Resume() => isPaused = false;

    /// <summary>Writes the values of the present time now.</summary>
    public void Apply()
    {
        if (Clip == null)
            return;
        if (bound != Clip)
            Bind();
        foreach ((ClipLine line, object target) in lines)
        {
            if (target is Node { IsAlive: true } or Component { IsAlive: true })
                line.Prop.Write(target, line.At(time));
        }
        foreach (Switch part in switches)
            part.MoveTo(time, isHeld: isOn && Wrap == Wrap.Hold && time >= Clip.Length);
    }

    protected override void OnEnabled()
    {
        if (PlayOnEnable)
            Play();
    }

    AnimationTurn IAnimated.Turn => AnimationTurn.Clips;

    void IAnimated.Animate(float seconds)
    {
        if (!IsPlaying || Clip == null)
            return;
        // The first frame shows the start.
        bool isFirst = isFresh;
        isFresh = false;
        float from = time, to = isFirst ? time : time + seconds, length = Clip.Length;
        int run = this.run;
        for (; Wrap == Wrap.Loop && length > 0 && to >= length; to -= length)
        {
            RaiseSignals(from, length, isFirst, run);
            (from, isFirst) = (0, true);
            if (this.run != run)
                return;
        }
        time = Math.Min(to, length);
        Apply();
        RaiseSignals(from, time, isFirst, run);
        if (this.run == run && Wrap == Wrap.None && to >= length)
            Stop();
    }

    void RaiseSignals(float after, float until, bool startToo, int run)
    {
        if (!raisesSignals)
            return;
        foreach (ClipSignal signal in Clip!.Signals)
        {
            if (signal.Time > until || signal.Time < after || signal.Time == after && !startToo)
                continue;
            if (Signals.GetValueOrDefault(signal.Name) is { } calls)
                Game.Guard(calls, Node);
            if (this.run == run)
                Raise(signal.Name);
            if (this.run != run)
                return;
        }
    }

    void Raise(string signal)
    {
        try
        {
            Signalled?.Invoke(signal);
        }
        catch (Exception e)
        {
            Game.Log.Exception(e, Node);
        }
    }

    void Bind()
    {
        bound = Clip;
        lines = [.. from line in Clip!.Lines
                    let target = Find(line.Path, line.Prop.Target)
                    where target != null
                    select (line, target)];
        switches = [.. from spans in Clip.Spans
                       let part = Find(spans.Path, spans.Component) as Component
                       where part != null
                       select new Switch(part, spans.Times)];
    }

    object? Find(string path, Type type)
    {
        Node? node = path == "" ? Node : Node.Find(path);
        object? found = type == typeof(Node) ? node : node?.Components.FirstOrDefault(type.IsInstanceOfType);
        if (found == null)
            Game.Log.Error($"{Node.Path}: the clip {Clip!.Name} moves \"{path}\", where there is no {type.Name}");
        return found;
    }

    void SwitchOff()
    {
        foreach (Switch part in switches)
            part.Turn(false);
    }

    sealed class Switch(Component part, (float From, float To)[] times)
    {
        bool isOn;

        public void MoveTo(float time, bool isHeld)
        {
            bool wanted = false;
            foreach ((float from, float to) in times)
                wanted |= time >= from && (time < to || isHeld && to >= time);
            Turn(wanted);
        }

        /// <summary>Leaves alone what the clip has not switched.</summary>
        public void Turn(bool on)
        {
            if (isOn == on)
                return;
            isOn = on;
            if (part.IsAlive)
                part.Enabled = on;
        }
    }
}
