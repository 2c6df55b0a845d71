namespace Farmstead.Engine;

/// <summary>A word that an animation sends to its listeners at a certain time, such as at a footstep.</summary>
[Authored]
public readonly record struct ClipEvent(float Time, string Text);

/// <summary>An animation that runs for a while and may start again.</summary>
internal interface ITimeline
{
    string Name { get; }

    float Length { get; }

    bool Loop { get; }

    IReadOnlyList<ClipEvent> Events { get; }
}

/// <summary>One run of an animation: where it stands and when it ends.</summary>
public sealed class Playback
{
    private bool _hasBegun;

    internal Playback(ITimeline timeline, bool? loop = null)
    {
        Timeline = timeline;
        Begin(timeline, loop);
    }

    /// <summary>The animation's name.</summary>
    public string Name => Timeline.Name;

    public bool Loops { get; private set; }

    /// <summary>Seconds after which the animation is over or starts again; may be cut short.</summary>
    public float End { get; set; }

    /// <summary>Seconds since the animation has (last) started.</summary>
    public float Time { get; set; }

    /// <summary>How often the animation has started again.</summary>
    public int Rounds { get; private set; }

    public bool IsOver => !Loops && Time >= End;

    internal ITimeline Timeline { get; private set; }

    /// <summary>
    /// Begins another run of an animation with this same object, for owners whose animations change all the time.
    /// </summary>
    internal void Begin(ITimeline timeline, bool? loop = null)
    {
        Timeline = timeline;
        Loops = loop ?? timeline.Loop;
        End = timeline.Length;
        (Time, Rounds, _hasBegun) = (0, 0, false);
    }

    /// <summary>Lets a running animation go on, and reports the events on its track that it passes.</summary>
    internal void Advance(float delta, Action<string>? tell)
    {
        if (IsOver && _hasBegun) return;
        var before = _hasBegun ? Time : -1;
        _hasBegun = true;
        Time += delta;
        while (Loops && Time >= End && End > 0)
        {
            Tell(before, End, tell);
            Time -= End;
            Rounds++;
            before = -1;
        }
        if (!Loops) Time = Math.Min(Time, End);
        Tell(before, Time, tell);
    }

    private void Tell(float after, float until, Action<string>? tell)
    {
        if (tell is null) return;
        for (var i = 0; i < Timeline.Events.Count; i++)
            if (Timeline.Events[i] is var word && word.Time > after && word.Time <= until) tell(word.Text);
    }
}
