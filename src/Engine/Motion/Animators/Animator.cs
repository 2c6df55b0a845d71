namespace Farmstead.Engine;

/// <summary>
/// Plays the states of a controller: on the figure of its object, or on the object tree below. It starts in the first state
/// whenever its object becomes active.
/// </summary>
public sealed class Animator : Component, IAnimated, ISelfChecking
{
    /// <summary>Says which animation plays when.</summary>
    [Authored] private AnimatorController? _controller;

    private readonly Dictionary<AnimationClip, ClipTargets> _targets = [];
    private readonly Action<string> _tell;
    private AnimatorStateBehaviour[][] _behaviours = [];
    private float[] _values = [];
    private ClipOverrides? _overrides;
    private Skeleton? _skeleton;
    private Rig? _rig;
    private Playback? _playback;

    /// <summary>
    /// The finished run of an earlier animation, used again for the next one. The present run may still be telling its words.
    /// </summary>
    private Playback? _spare;

    private ClipTargets? _moved;
    private AnimatorController? _taken;
    private int _state = -1;

    public Animator() => _tell = Tell;

    public event Action<AnimatorStateInfo>? StateEntered;

    public event Action<AnimatorStateInfo>? StateLeft;

    /// <summary>How fast the animator plays its clips.</summary>
    public float Speed { get; set; } = 1;

    /// <summary>
    /// The controller whose states the animator plays. Another controller starts anew and forgets overridden clips.
    /// </summary>
    public AnimatorController? Controller
    {
        get => _controller;
        set
        {
            _controller = value;
            _overrides = null;
            _targets.Clear();
            Rebind();
        }
    }

    /// <summary>The clips that the animator plays in place of its controller's; new ones start the animator anew.</summary>
    public ClipOverrides? Overrides
    {
        get => _overrides;
        set
        {
            _controller = value?.Controller ?? _controller;
            _overrides = value;
            Rebind();
        }
    }

    public IReadOnlyList<AnimatorInput> Parameters => _controller?.Parameters ?? [];

    /// <summary>The state that the animator plays. None before the first activation or without a controller.</summary>
    public AnimatorStateInfo? CurrentState => _state < 0 || _playback is null ? null : Describe();

    /// <summary>
    /// The number that stands for the name of an animator's parameter or state, so that looking it up compares no texts.
    /// </summary>
    public static int IdOf(string name)
    {
        var id = 2166136261;
        foreach (var letter in name) id = (id ^ letter) * 16777619;
        return (int)id;
    }

    public void SetBool(string name, bool value) => SetBool(IdOf(name), value);

    public void SetBool(int id, bool value) => Set(id, value ? 1 : 0);

    public void SetInteger(string name, int value) => Set(IdOf(name), value);

    public void SetInteger(int id, int value) => Set(id, value);

    public void SetFloat(string name, float value) => Set(IdOf(name), value);

    public void SetFloat(int id, float value) => Set(id, value);

    /// <summary>The value of a number that steers the animator; 0 where there is no such parameter.</summary>
    public float GetFloat(string name) => GetFloat(IdOf(name));

    public float GetFloat(int id) => Find(id) is >= 0 and var index ? _values[index] : 0;

    public void SetTrigger(string name) => Set(IdOf(name), 1);

    public void SetTrigger(int id) => Set(id, 1);

    public void ResetTrigger(string name) => Set(IdOf(name), 0);

    public void ResetTrigger(int id) => Set(id, 0);

    /// <summary>
    /// Plays a state of the animator now, from a share of its length. Without a time it starts at 0, and a state that is played
    /// already goes on.
    /// </summary>
    public void Play(string state, float time = float.NegativeInfinity) => Play(IdOf(state), time);

    public void Play(int state, float time = float.NegativeInfinity)
    {
        if (!Object.ActiveInHierarchy) return;
        Prepare();
        var index = _controller?.FindState(state) ?? -1;
        if (index < 0 || (index == _state && float.IsNegativeInfinity(time))) return;
        Enter(index, mix: 0);
        if (_playback is null) return;
        if (!float.IsNegativeInfinity(time)) _playback.Time = time * _playback.End;
        _moved?.Apply(_playback.Time);
    }

    /// <summary>Takes the animator back to its first state and to the parameters' values at the start, at once.</summary>
    public void Rebind()
    {
        Reset();
        if (IsRunning) Begin();
    }

    IEnumerable<string> ISelfChecking.FindMistakes()
    {
        if (_controller is null || Object.Get<Skeleton>()?.Rig is not { } rig) yield break;
        foreach (var clip in _controller.Clips)
            if (clip.Tracks.Count == 0 && rig.Lacks(clip.Name) is { } complaint)
                yield return $"{_controller.AssetPath} plays {clip.Name}. {complaint}";
    }

    void IAnimated.Animate()
    {
        if (_playback is null) return;
        if (_skeleton?.Rig != _rig) StartClip(mix: 0);
        _playback.Advance(Clock.Delta * Speed, _tell);
        // A listener to the clip's events may have ended the playback.
        if (_playback is null) return;
        _moved?.Apply(_playback.Time);
        if (FindChange() is not { } change) return;
        foreach (var condition in change.Conditions)
            if (_taken!.Parameters[condition.Parameter].Kind == AnimatorInputKind.Trigger) _values[condition.Parameter] = 0;
        Enter(change.Target, Skeleton.DefaultMix);
        _moved?.Apply(_playback.Time);
    }

    protected internal override void OnEnabled()
    {
        EngineHost.Current.Animations.Add(this);
        if (_state < 0) Begin();
    }

    protected internal override void OnDisabled()
    {
        EngineHost.Current.Animations.Remove(this);
        // An animator that is switched off alone stands still. With its object it starts anew, and the inputs set until then
        // count.
        if (!Object.ActiveInHierarchy) Reset();
    }

    /// <summary>In the other form of the window the animator may have another controller.</summary>
    protected internal override void OnFormChanged()
    {
        if (_taken != _controller) Rebind();
    }

    private void Begin()
    {
        Prepare();
        if (_controller is not { States.Length: > 0 }) return;
        Enter(0, mix: 0);
        _moved?.Apply(0);
    }

    private void Reset()
    {
        _state = -1;
        _playback = null;
        _moved = null;
        for (var i = 0; i < _values.Length; i++) _values[i] = _taken!.Parameters[i].Start;
    }

    /// <summary>
    /// Makes the values and behaviours that the animator's controller asks for: once, also before the first activation.
    /// </summary>
    private void Prepare()
    {
        if (_taken == _controller) return;
        _taken = _controller;
        _values = [.. Parameters.Select(p => p.Start)];
        _behaviours = [.. (_controller?.States ?? []).Select(
            s => s.Behaviours.Select(b => (AnimatorStateBehaviour)Copier.CopyPlain(b)).ToArray())];
    }

    private void Set(int id, float value)
    {
        if (Find(id) is >= 0 and var index) _values[index] = value;
    }

    private int Find(int id)
    {
        Prepare();
        return _controller?.FindParameter(id) ?? -1;
    }

    private AnimatorChange? FindChange()
    {
        foreach (var change in _controller!.States[_state].Changes)
        {
            if (change.Conditions.Length == 0)
            {
                if (_playback!.IsOver || _playback.Rounds > 0) return change;
                continue;
            }
            var holds = true;
            var isTriggered = false;
            foreach (var condition in change.Conditions)
            {
                holds &= condition.Holds(_values);
                isTriggered |= _taken!.Parameters[condition.Parameter].Kind == AnimatorInputKind.Trigger;
            }
            // When an animator may change from any state, only a trigger leads back to the same state: a flag would do so in
            // every frame.
            if (holds && (isTriggered || change.Target != _state)) return change;
        }
        return null;
    }

    private void Enter(int index, float mix)
    {
        if (_state >= 0) Report(StateLeft, static (behaviour, animator, state) => behaviour.OnStateExit(animator, state));
        // A listener to the end of the last state may have switched the object off: then the animator starts anew when the
        // object is switched on.
        if (!Object.ActiveInHierarchy) return;
        _state = index;
        StartClip(mix);
        Report(StateEntered, static (behaviour, animator, state) => behaviour.OnStateEnter(animator, state));
    }

    private void StartClip(float mix)
    {
        var clip = _controller!.States[_state].Clip;
        clip = _overrides?[clip.Name] ?? clip;
        _skeleton ??= Object.Get<Skeleton>();
        _rig = _skeleton?.Rig;
        var movement = clip.Tracks.Count == 0 ? _rig?.Find(clip.Name) : null;
        var timeline = (ITimeline?)movement ?? clip;
        (_playback, _spare) = (_spare ?? new Playback(timeline), _playback);
        _playback.Begin(timeline);
        if (movement is { BeginsAnywhere: true }) _playback.Time = EngineHost.Current.ChanceOfLooks.Range(0, movement.Length);
        if (movement is not null) _skeleton!.Drive(_playback, mix);
        _moved = clip.Tracks.Count == 0 ? null : Targets(clip);
    }

    private void Report(Action<AnimatorStateInfo>? listeners, Action<AnimatorStateBehaviour, Animator, AnimatorStateInfo> call)
    {
        var (info, behaviours) = (Describe(), _behaviours[_state]);
        Listeners.Tell(listeners, info, this);
        foreach (var behaviour in behaviours)
        {
            try
            {
                call(behaviour, this, info);
            }
            catch (Exception exception)
            {
                Failures.Report(behaviour, exception, this);
            }
        }
    }

    private ClipTargets Targets(AnimationClip clip)
    {
        if (!_targets.TryGetValue(clip, out var targets)) _targets[clip] = targets = new ClipTargets(clip, Object);
        return targets;
    }

    private AnimatorStateInfo Describe()
    {
        var state = _controller!.States[_state];
        var length = _playback!.End;
        return new AnimatorStateInfo(
            state.Name, state.Id, length > 0 ? _playback.Rounds + _playback.Time / length : 1, length, Speed, _playback.Loops);
    }

    private void Tell(string text)
    {
        var components = Object.Components;
        for (var i = 0; i < components.Count; i++)
        {
            if (components[i] is not IAnimationEvents listener || !components[i].Exists()) continue;
            try
            {
                listener.OnEvent(text);
            }
            catch (Exception exception)
            {
                Failures.Report(listener, exception, listener);
            }
        }
    }
}
