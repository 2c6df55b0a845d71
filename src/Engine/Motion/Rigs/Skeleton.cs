namespace Farmstead.Engine;

/// <summary>
/// A figure: a rig in its clothes, in the level or on a canvas. It stands with its feet on the object's place. An animator on
/// the same object moves it; without one it plays what code asks for.
/// </summary>
public sealed class Skeleton : Drawable, IAnimated, ISelfChecking
{
    /// <summary>Seconds for which two animations blend into each other, unless asked otherwise.</summary>
    public const float DefaultMix = 0.15f;

    [Authored] private Rig? _rig;

    /// <summary>The names of the skins that the figure wears.</summary>
    [Authored] public string Skin { get; private set; } = "";

    /// <summary>Plays from the start, where no animator moves the figure.</summary>
    [Authored] private string _animation = "";

    private readonly Queue<(Playback Playback, float Mix)> _next = [];
    private readonly Dictionary<string, SlotLook> _slots = [];
    private readonly HashSet<string> _hiddenSlots = [];
    private readonly RigPose _pose = new();
    private readonly Action<Painter> _drawParts;
    private RigSkin? _worn;
    private RigLook? _look;
    private Playback? _playback;
    private bool _isDriven;

    public Skeleton() => _drawParts = DrawParts;

    /// <summary>Another rig takes off the worn skins and ends the played animations.</summary>
    public Rig? Rig
    {
        get => _rig;
        set
        {
            if (_rig == value) return;
            _rig = value;
            (_worn, _look) = (null, null);
            ClearAnimations();
        }
    }

    /// <summary>Whether the figure goes on moving while game time stands still.</summary>
    [Authored] public bool IsUnscaled { get; set; }

    /// <summary>
    /// The side that the figure turns to: -1 is left, 1 is right, where the drawing looks. The object itself never turns.
    /// </summary>
    public float ScaleX { get; set; } = 1;

    /// <summary>How upright the figure stands: with less than 1 it ducks.</summary>
    public float ScaleY { get; set; } = 1;

    /// <summary>
    /// Where the figure looks, on top of what it does: 0 is straight on, 1 far to the side that it faces, or up.
    /// </summary>
    public Vector2 Gaze { get; set; }

    /// <summary>Raised for every word that a played animation tells at its time.</summary>
    public event Action<string>? EventTold;

    /// <summary>The animation that plays; none while the figure stands still.</summary>
    public Playback? Current => _playback;

    public override Area Bounds => _rig?.Bounds ?? default;

    /// <summary>Names of skins, joined by commas; later ones win.</summary>
    public void SetSkin(string names)
    {
        Skin = names;
        (_worn, _look) = (null, null);
    }

    /// <summary>Takes a skin that was put together. Set it again when it has changed.</summary>
    public void SetSkin(RigSkin skin) => (_worn, _look) = (skin, _rig?.Look(skin));

    /// <summary>Draws what is in a slot in another way than its skins say; none lets them have it again.</summary>
    public void SetSlot(string slot, SlotLook? look)
    {
        if (look is null) _slots.Remove(slot);
        else _slots[slot] = look;
    }

    /// <summary>Hides a slot whatever its look is, or lets that be seen again.</summary>
    public void SwitchSlot(string slot, bool isActive)
    {
        if (isActive) _hiddenSlots.Remove(slot);
        else _hiddenSlots.Add(slot);
    }

    /// <summary>
    /// Plays an animation of the figure now and forgets what was queued. None where the figure does not know it.
    /// </summary>
    public Playback? Play(string animation, bool? loop = null, float mix = DefaultMix)
    {
        _next.Clear();
        _isDriven = false;
        var playback = Make(animation, loop);
        if (playback is not null) Start(playback, mix);
        return playback;
    }

    /// <summary>Plays an animation of the figure after the one that was asked for before has come to its end.</summary>
    public Playback? PlayNext(string animation, bool? loop = null, float mix = DefaultMix)
    {
        if (_playback is null) return Play(animation, loop, mix);
        var playback = Make(animation, loop);
        if (playback is not null) _next.Enqueue((playback, mix));
        return playback;
    }

    /// <summary>The figure then stands as it is drawn.</summary>
    public void ClearAnimations()
    {
        _next.Clear();
        _playback = null;
        _isDriven = false;
        _pose.Forget();
    }

    IEnumerable<string> ISelfChecking.FindMistakes()
    {
        if (_rig is null) yield break;
        if (_animation.Length > 0 && _rig.Lacks(_animation) is { } complaint) yield return complaint;
        foreach (var mistake in _rig.FindUnknownSkins(Skin)) yield return mistake;
    }

    void IAnimated.Animate()
    {
        if (_playback is not { } playback || _isDriven) return;
        var round = playback.Rounds;
        playback.Advance(IsUnscaled ? Clock.UnscaledDelta : Clock.Delta, EventTold);
        if (_next.Count == 0 || playback != _playback || (!playback.IsOver && playback.Rounds == round)) return;
        var (next, mix) = _next.Dequeue();
        Start(next, mix);
    }

    /// <summary>Shows an animation whose time another component takes forward.</summary>
    internal void Drive(Playback playback, float mix)
    {
        _next.Clear();
        _isDriven = true;
        Start(playback, mix);
    }

    protected internal override void OnEnabled()
    {
        EngineHost.Current.Animations.Add(this);
        if (_playback is null && _animation.Length > 0) Play(_animation);
    }

    protected internal override void OnDisabled()
    {
        EngineHost.Current.Animations.Remove(this);
        _pose.Forget();
    }

    /// <summary>
    /// The figure may have another rig in the new form of the window, such as one with finer lines. It stays dressed.
    /// </summary>
    protected internal override void OnFormChanged() => _look = _worn is null ? null : _rig?.Look(_worn);

    protected internal override void Draw(Painter painter)
    {
        if (_rig is null) return;
        if (_rig.Stripes is { } stripes)
        {
            painter.Picture(stripes, Matrix3x2.CreateTranslation(0, stripes.Size.Y / 2), Color);
            return;
        }
        _look ??= _rig.Look(Skin);
        _pose.Place(_rig, _look, _playback, new Vector2(ScaleX, ScaleY), Gaze);
        // If the parts of a figure were faded one by one, what they hide would show through them.
        if (painter.Alpha * Color.A < 0.999f) EngineHost.Current.Drawing.OnePicture.Draw(painter, Color.A, _drawParts);
        else DrawParts(painter);
    }

    private void DrawParts(Painter painter)
    {
        var color = Color.WithAlpha(1);
        for (var slot = 0; slot < _pose.Slots.Length; slot++)
        {
            if (_hiddenSlots.Count > 0 && _hiddenSlots.Contains(_rig!.Slots[slot].Name)) continue;
            var part = _pose.Slots[slot];
            if (_slots.Count > 0 && _slots.TryGetValue(_rig!.Slots[slot].Name, out var own)) DrawSlot(painter, slot, part, own, color);
            else if (part >= 0 && _look!.Picture(part) is { } picture)
                painter.Picture(picture, _pose.Places[_rig!.FindJoint(slot, part)], color);
        }
    }

    private void DrawSlot(Painter painter, int slot, int part, SlotLook own, Color color)
    {
        var (tint, _, filter) = own.Material?.Look ?? (Color.White, 0, PictureFilter.None);
        var joint = _rig!.FindJoint(slot, part);
        if (own.IsHidden) return;
        if (own.Picture is { } other)
            painter.Picture(other.With(filter), Matrix3x2.CreateTranslation(_rig.Joints[joint].Place) * _pose.Places[joint], color * tint);
        else if (part >= 0 && _look!.Picture(part) is { } picture)
            painter.Picture(picture.With(filter), _pose.Places[joint], color * tint);
    }

    private Playback? Make(string animation, bool? loop) => _rig?.Find(animation) is { } found ? new Playback(found, loop) : null;

    private void Start(Playback playback, float mix)
    {
        _pose.Blend(mix);
        _playback = playback;
    }
}
