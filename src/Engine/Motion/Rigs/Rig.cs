namespace Farmstead.Engine;

/// <summary>A joint of a figure: the joint that carries it ("" for none) and its place in the drawing, y down.</summary>
[Authored(Signed = true)]
public readonly record struct RigBone(string Parent, float X, float Y);

/// <summary>A slot of a figure: a place where one part of the drawing hangs on a joint.</summary>
[Authored]
public readonly record struct RigSlot(string Name, string Bone);

/// <summary>
/// How a joint of a figure follows a look: how far it moves when the figure looks to the side that it faces, and up, and the
/// degrees by which it turns to that side.
/// </summary>
[Authored(Signed = true)]
public readonly record struct GazeShare(float Aside, float Up, float Turn);

/// <summary>
/// How somebody's shape differs at a joint of their figure: how many times as wide and as high the parts are that hang on it, and
/// how far it lies from where it is drawn, y up.
/// </summary>
[Authored(Signed = true)]
public readonly record struct JointBuild(float Width, float Height, float Aside, float Up)
{
    internal static JointBuild Plain { get; } = new(1, 1, 0, 0);
}

/// <summary>A figure that is put together from parts of one drawing, dressed by skins and moved by animations.</summary>
public sealed class Rig : ConfigAsset, ILoaded, ISelfChecking
{
    /// <summary>Each part a top-level group with an id, all of them where they are when the figure stands still.</summary>
    [Authored] private Sprite? _art;

    /// <summary>
    /// How wide the dark lines are, as a share of what was drawn: a figure as tall as a window looks coarse with those for the
    /// level.
    /// </summary>
    [Authored] private float _lines = 1;

    /// <summary>The figure's bones, by name.</summary>
    [Authored] private Dictionary<string, RigBone> _bones = [];

    /// <summary>The places for the figure's parts, from back to front.</summary>
    [Authored] private List<RigSlot> _slots = [];

    /// <summary>Parts that keep still where animations move their slot's joint: closed eyes, which do not blink.</summary>
    [Authored] private List<string> _steady = [];

    /// <summary>A slot that a skin leaves out shows that of "default".</summary>
    [Authored] private Dictionary<string, RigSkin> _skins = [];

    /// <summary>The animations in which the figure can move, by name.</summary>
    [Authored] private Dictionary<string, RigAnimation> _animations = [];

    /// <summary>How joints follow when the figure looks about; the others keep still.</summary>
    [Authored] private Dictionary<string, GazeShare> _gaze = [];

    private readonly Dictionary<string, RigLook> _looks = [];
    private readonly Dictionary<string, int> _partIndexes = [];
    private readonly List<string> _parts = [];
    private readonly HashSet<string> _unknown = [];
    private HashSet<int> _steadyParts = [];
    private int[] _slotJoints = [];
    private FigureArt? _figure;

    public IReadOnlyDictionary<string, RigSkin> Skins => _skins;

    public IReadOnlyDictionary<string, RigAnimation> Animations => _animations;

    public IReadOnlyList<RigSlot> Slots => _slots;

    /// <summary>What the drawing covers, with 0,0 at the feet; y up.</summary>
    public Area Bounds => Figure?.Bounds ?? default;

    /// <summary>The figure's joints, each of which stands after the one that carries it.</summary>
    internal RigJoint[] Joints { get; private set; } = [];

    /// <summary>How far each joint follows the figure's gaze, in the order of the joints.</summary>
    internal GazeShare[] Gaze { get; private set; } = [];

    /// <summary>Seen in place of a drawing that cannot be read.</summary>
    internal Sprite? Stripes => Figure is null ? _art : null;

    private FigureArt? Figure => _figure ??= _art is null ? null : FigureArt.Read(_art, _lines);

    public void OnLoaded()
    {
        Joints = RigJoint.Sort(_bones);
        var joints = Joints.Select((joint, i) => (joint.Name, i)).ToDictionary(j => j.Name, j => j.i);
        Gaze = [.. Joints.Select(joint => _gaze.GetValueOrDefault(joint.Name))];
        _slotJoints = [.. _slots.Select(slot => joints.GetValueOrDefault(slot.Bone))];
        _steadyParts = [.. _steady.Select(FindPart)];
        foreach (var (name, skin) in _skins) skin.Name = name;
        foreach (var (name, animation) in _animations) animation.Compile(name, joints, FindSlot, FindPart);
    }

    /// <summary>Finds an animation by its name. One that the figure does not know is reported once.</summary>
    public RigAnimation? Find(string animation)
    {
        if (_animations.TryGetValue(animation, out var found)) return found;
        if (_unknown.Add(animation)) Log.Warning($"The figure {Name} knows no animation {animation}.");
        return null;
    }

    /// <summary>The complaint about an animation that it does not know.</summary>
    internal string? Lacks(string animation) => _animations.ContainsKey(animation) ? null
        : $"The figure {AssetPath} knows no animation \"{animation}\".{Nearest.Hint(animation, _animations.Keys)}";

    /// <summary>A complaint about each that the figure does not have.</summary>
    /// <param name="skins">Names, joined by commas.</param>
    public IEnumerable<string> FindUnknownSkins(string skins) =>
        from skin in Split(skins)
        where !_skins.ContainsKey(skin)
        select $"The figure {AssetPath} has no skin \"{skin}\".{Nearest.Hint(skin, _skins.Keys)}";

    /// <summary>A complaint about each that the figure does not have.</summary>
    public IEnumerable<string> FindUnknownSlots(IEnumerable<string> slots) =>
        from slot in slots
        where FindSlot(slot) < 0
        select $"The figure {AssetPath} has no slot \"{slot}\".{Nearest.Hint(slot, _slots.Select(static known => known.Name))}";

    /// <summary>A complaint about each that none of these figures has.</summary>
    /// <param name="skins">Names, joined by commas.</param>
    internal static IEnumerable<string> FindUnknownSkins(IReadOnlyCollection<Rig> figures, string skins) =>
        from skin in Split(skins)
        where !figures.Any(figure => figure._skins.ContainsKey(skin))
        select $"No figure has a skin \"{skin}\".{Nearest.Hint(skin, figures.SelectMany(static figure => figure._skins.Keys))}";

    public int FindSlot(string name) => _slots.FindIndex(slot => slot.Name == name);

    /// <summary>Names of skins are joined by commas, and later ones win.</summary>
    internal RigLook Look(string skins)
    {
        if (_looks.TryGetValue(skins, out var look)) return look;
        var worn = new RigSkin();
        foreach (var name in Split(skins))
        {
            if (_skins.TryGetValue(name, out var skin)) worn.Add(skin);
            else if (_unknown.Add(name)) Log.Warning($"The figure {Name} has no skin {name}.");
        }
        return _looks[skins] = Look(worn);
    }

    internal RigLook Look(RigSkin worn)
    {
        var all = new RigSkin();
        if (_skins.TryGetValue("default", out var plain)) plain.CopyTo(all, this);
        worn.CopyTo(all, this);
        return new RigLook(this, [.. _slots.Select(slot => FindPart(all.Parts.GetValueOrDefault(slot.Name, "")))], all.Colors)
        {
            Build = [.. Joints.Select(joint => all.Build.GetValueOrDefault(joint.Name, JointBuild.Plain))],
        };
    }

    /// <summary>The joint that a part in a slot follows.</summary>
    internal int FindJoint(int slot, int part)
    {
        var joint = _slotJoints[slot];
        return _steadyParts.Contains(part) && Joints[joint].Parent is >= 0 and var parent ? parent : joint;
    }

    /// <summary>The number of a part of the drawing; -1 is none.</summary>
    internal int FindPart(string name)
    {
        if (name.Length == 0) return -1;
        if (_partIndexes.TryGetValue(name, out var index)) return index;
        _parts.Add(name);
        return _partIndexes[name] = _parts.Count - 1;
    }

    internal Sprite? Cut(int part, IReadOnlyDictionary<string, Color> colors) => Figure?.Cut(_parts[part], colors);

    private static string[] Split(string skins) =>
        skins.Split(',', StringSplitOptions.TrimEntries | StringSplitOptions.RemoveEmptyEntries);

    IEnumerable<string> ISelfChecking.FindMistakes()
    {
        foreach (var (name, bone) in _bones)
            if (bone.Parent.Length > 0 && !_bones.ContainsKey(bone.Parent))
                yield return $"The joint {name} hangs on {bone.Parent}, which is missing.";
        foreach (var bone in _gaze.Keys)
            if (!_bones.ContainsKey(bone)) yield return $"The joint {bone} follows the figure's look, but is missing.";
        foreach (var slot in _slots)
            if (!_bones.ContainsKey(slot.Bone)) yield return $"The slot {slot.Name} hangs on {slot.Bone}, which is missing.";
        foreach (var (name, skin) in _skins)
        {
            foreach (var other in skin.From)
                if (!_skins.ContainsKey(other)) yield return $"The skin {name} builds on {other}, which is missing.";
            foreach (var slot in skin.Parts.Keys)
                if (FindSlot(slot) < 0) yield return $"The skin {name} fills the slot {slot}, which is missing.";
            foreach (var bone in skin.Build.Keys)
                if (!_bones.ContainsKey(bone)) yield return $"The skin {name} shapes {bone}, which is missing.";
            foreach (var part in skin.Parts.Values)
                if (part.Length > 0 && Figure?.Has(part) == false) yield return $"The skin {name} needs the part {part}, which the drawing lacks.";
        }
        foreach (var (name, animation) in _animations)
        {
            foreach (var bone in animation.Bones.Keys)
                if (!_bones.ContainsKey(bone)) yield return $"The animation {name} moves {bone}, which is missing.";
            foreach (var slot in animation.Slots.Keys)
                if (FindSlot(slot) < 0) yield return $"The animation {name} fills the slot {slot}, which is missing.";
            foreach (var mistake in animation.FindLostKeys()) yield return $"The animation {name} {mistake}.";
        }
        foreach (var part in _parts)
            if (Figure?.Has(part) == false) yield return $"The drawing has no part {part}.";
    }
}
