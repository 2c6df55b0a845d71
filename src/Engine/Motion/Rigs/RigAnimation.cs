namespace Farmstead.Engine;

/// <summary>A key of an animation that turns a joint: a time, and degrees counterclockwise.</summary>
[Authored(Signed = true)]
public readonly record struct TurnKey(float Time, float Degrees);

/// <summary>A key of an animation with two numbers at a time: how far a joint moves (y up), or its scale.</summary>
[Authored(Signed = true)]
public readonly record struct PairKey(float Time, float X, float Y);

/// <summary>
/// A key of an animation: a part of the drawing that fills a slot of the figure from a time on; "" empties it.
/// </summary>
[Authored]
public readonly record struct PartKey(float Time, string Part);

/// <summary>How an animation moves one joint, seen from where the joint rests.</summary>
[Authored]
public sealed class BoneTracks
{
    public List<TurnKey> Turn { get; set; } = [];

    public List<PairKey> Move { get; set; } = [];

    public List<PairKey> Scale { get; set; } = [];
}

/// <summary>A movement of a figure. Tracks ease in and out between their keys.</summary>
[Authored]
public sealed class RigAnimation : ITimeline
{
    private RigTrack[] _tracks = [];
    private RigSlotTrack[] _slotTracks = [];

    public string Name { get; private set; } = "";

    /// <summary>The length of the animation in seconds.</summary>
    [Authored(Needed = true)] public float Length { get; set; }

    /// <summary>Whether the animation starts again at its end.</summary>
    public bool Loop { get; set; }

    /// <summary>
    /// Whether a figure begins the animation at a moment of its own, so that people beside each other never move in step.
    /// </summary>
    public bool BeginsAnywhere { get; set; }

    /// <summary>Words that the animation tells at a time: footsteps, a stamp.</summary>
    public List<ClipEvent> Events { get; set; } = [];

    public Dictionary<string, BoneTracks> Bones { get; set; } = [];

    /// <summary>Parts of the figure that fill a slot while the animation plays.</summary>
    public Dictionary<string, List<PartKey>> Slots { get; set; } = [];

    IReadOnlyList<ClipEvent> ITimeline.Events => Events;

    /// <summary>Turns the names in an animation into numbers and its keys into flat rows.</summary>
    internal void Compile(string name, Dictionary<string, int> joints, Func<string, int> findSlot, Func<string, int> findPart)
    {
        Name = name;
        var tracks = new List<RigTrack>();
        foreach (var (bone, keys) in Bones)
        {
            if (!joints.TryGetValue(bone, out var joint)) continue;
            if (keys.Turn.Count > 0)
                tracks.Add(new RigTrack(joint, RigChannel.Turn, [.. keys.Turn.Select(k => new PairKey(k.Time, k.Degrees, 0))]));
            if (keys.Move.Count > 0) tracks.Add(new RigTrack(joint, RigChannel.Move, [.. keys.Move]));
            if (keys.Scale.Count > 0) tracks.Add(new RigTrack(joint, RigChannel.Scale, [.. keys.Scale]));
        }
        _tracks = [.. tracks];
        _slotTracks = [.. Slots.Where(s => findSlot(s.Key) >= 0)
            .Select(s => new RigSlotTrack(findSlot(s.Key), [.. s.Value.Select(k => (k.Time, findPart(k.Part)))]))];
    }

    /// <summary>What is wrong with the times of the animation's keys, as the end of a sentence that names it.</summary>
    internal IEnumerable<string> FindLostKeys()
    {
        var tracks = Bones.SelectMany(static bone => new[]
        {
            (bone.Key, Times: bone.Value.Turn.Select(static key => key.Time)),
            (bone.Key, Times: bone.Value.Move.Select(static key => key.Time)),
            (bone.Key, Times: bone.Value.Scale.Select(static key => key.Time)),
        }).Concat(Slots.Select(static slot => (slot.Key, Times: slot.Value.Select(static key => key.Time))));
        foreach (var (part, times) in tracks)
        {
            var before = 0f;
            foreach (var time in times)
            {
                if (time < before) yield return $"goes back in time: for {part} {time} comes after {before}";
                if (time > Length) yield return $"ends at {Length}, before the key of {part} at {time}";
                before = time;
            }
        }
    }

    /// <summary>Writes the state of a figure's joints at a time over a resting pose.</summary>
    internal void Evaluate(float time, JointState[] pose)
    {
        foreach (ref readonly var track in _tracks.AsSpan()) track.Evaluate(time, ref pose[track.Joint]);
    }

    internal void FillSlots(float time, int[] slots)
    {
        foreach (var track in _slotTracks)
        {
            foreach (var (from, part) in track.Keys)
                if (time >= from) slots[track.Slot] = part;
        }
    }

    private readonly record struct RigSlotTrack(int Slot, (float Time, int Part)[] Keys);
}

internal enum RigChannel
{
    Turn,
    Move,
    Scale,
}

/// <summary>The keys for one joint and one kind of change.</summary>
internal readonly record struct RigTrack(int Joint, RigChannel Channel, PairKey[] Keys)
{
    public void Evaluate(float time, ref JointState joint)
    {
        var next = 0;
        while (next < Keys.Length && Keys[next].Time <= time) next++;
        Vector2 value;
        if (next == 0 || next == Keys.Length)
        {
            ref readonly var key = ref Keys[Math.Max(next - 1, 0)];
            value = new Vector2(key.X, key.Y);
        }
        else
        {
            ref readonly var from = ref Keys[next - 1];
            ref readonly var to = ref Keys[next];
            var share = (time - from.Time) / (to.Time - from.Time);
            share *= share * (3 - 2 * share);
            value = new Vector2(from.X + (to.X - from.X) * share, from.Y + (to.Y - from.Y) * share);
        }
        if (Channel == RigChannel.Turn) joint.Turn = value.X;
        else if (Channel == RigChannel.Move) joint.Move = value;
        else joint.Scale = value;
    }
}

/// <summary>How a joint of a figure stands, seen from where it rests.</summary>
internal struct JointState
{
    public static readonly JointState Resting = new() { Scale = Vector2.One };

    public float Turn;
    public Vector2 Move;
    public Vector2 Scale;

    public static JointState Mix(in JointState from, in JointState to, float share) => new()
    {
        Turn = from.Turn + (to.Turn - from.Turn) * share,
        Move = from.Move + (to.Move - from.Move) * share,
        Scale = from.Scale + (to.Scale - from.Scale) * share,
    };
}
