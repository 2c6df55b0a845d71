using System.Diagnostics.CodeAnalysis;
using Farmstead.Core;

namespace Farmstead.Ui;

/// <summary>
/// Animates one object by a list of settings: to their end values as it appears, back to the start values as it disappears.
/// </summary>
public sealed class DynamicUiElement : Component
{
    /// <summary>The words with which the debug lines of an animated element begin in the log.</summary>
    public const string Tag = "DynamicUi: ";

    /// <summary>The animations of this element of the interface, in the order in which they start.</summary>
    [Authored] private List<UiTweenSettings> _animationsSettings = [];

    /// <summary>How fast the animation plays.</summary>
    [Authored] private float _tweenTimeScale = 1;

    /// <summary>How often the animation plays; -1 without end.</summary>
    [Authored(Signed = true)] private int _showLoopsCount = 1;

    /// <summary>Whether this animated element writes everything that it does to the log.</summary>
    [Authored] private bool _isDebug;

    /// <summary>
    /// Extensions of an animated element, each of which may rewrite the animation's settings before it plays.
    /// </summary>
    [Authored] private List<DynamicUiElementExt> _exts = [];

    private UiAnimationTweenBase[]? _animationTweens;
    private Sequence? _tweensSequence;

    /// <summary>Raised when the element's animation has come to its end. Listeners are told once and forgotten.</summary>
    public event Action<DynamicUiElement>? OnSequenceCompleteEvent;

    public IReadOnlyList<UiTweenSettings> AnimationsSettings => _animationsSettings;

    /// <summary>The animations of this part of the interface; empty before <see cref="Setup"/>.</summary>
    public IReadOnlyList<UiAnimationTweenBase> AnimationTweens => _animationTweens ?? [];

    /// <summary>
    /// The object that an animation moves when its settings name none: the element's own object, unless code sets another.
    /// </summary>
    public SceneObject? TargetObject { get; set; }

    /// <summary>The length of the element's animation: all durations and delays together.</summary>
    public float ShowDuration { get; private set; }

    /// <summary>Whether extensions change this animation before each play, so that no play is like the one before.</summary>
    public bool HasExts => _exts.Count > 0;

    /// <summary>
    /// Whether the element's animation plays now. Unlike with other components, being switched on is not enough for that.
    /// </summary>
    public new bool IsRunning => _tweensSequence is not null;

    public void Setup()
    {
        if (_animationTweens is not null) return;
        TargetObject ??= Object;
        _animationTweens = new UiAnimationTweenBase[_animationsSettings.Count];
        for (var i = 0; i < _animationTweens.Length; i++)
        {
            var settings = _animationsSettings[i];
            _animationTweens[i] = settings.TweenImplementation();
            _animationTweens[i].Create(settings.Target ?? TargetObject, i);
            ShowDuration += settings.Delay + settings.Duration;
        }
        if (_isDebug) Log.Info($"{Tag}{Name} Setup\n{_animationTweens.ToJoinedString(t => t.GetType().Name, ",")}");
    }

    /// <summary>
    /// Plays the interface animation from where everything is just now. One that played before ends there and calls nobody
    /// back.
    /// </summary>
    public Sequence Animate(AnimationTargetValueType targetValueType, Action? callback = null)
    {
        Setup();
        StopAnimating(false);
        foreach (var ext in _exts) ext.Apply(this);

        var sequence = Tween.Sequence()
            .WithTag(Object)
            .WithLoops(DynamicUiUtils.LoopsCount(_showLoopsCount))
            .WithTimeScale(DynamicUiUtils.TimeScale(_tweenTimeScale))
            .InRealTime(_animationsSettings.Count > 0 && _animationsSettings[0].IsUnscaled);
        foreach (var tween in _animationTweens!)
        {
            if (!tween.Settings.CanPlay(targetValueType) || tween.SequenceType == TweenSequenceType.None) continue;
            if (_isDebug) Log.Info($"{Tag}{Name} Play {tween.GetType().Name}");
            if (tween.Animate(targetValueType) is { } built) sequence.AddTween(built.WithTag(Object), tween.SequenceType);
        }
        _tweensSequence = sequence;
        return sequence.OnComplete(() => Complete(callback));
    }

    /// <summary>Lets an object jump to the end of its animation or back to the start, without playing the animation.</summary>
    public void ForceSetTargetValue(AnimationTargetValueType targetValueType)
    {
        Setup();
        StopAnimating(false);
        if (_isDebug) Log.Info($"{Tag}{Name} ForceSetTargetValue {targetValueType}");
        foreach (var tween in _animationTweens!)
            if (tween.Settings.IsResetOnStart) tween.ForceSetTargetValue(targetValueType);
    }

    /// <summary>Puts the object at one end of its animation, then plays it to the end that is asked for.</summary>
    public Sequence StartAnimation(
        AnimationTargetValueType startValueType, AnimationTargetValueType targetValueType, Action? callback = null)
    {
        ForceSetTargetValue(startValueType);
        if (_isDebug) Log.Info($"{Tag}{Name} StartAnimation {startValueType} => {targetValueType}");
        return Animate(targetValueType, callback);
    }

    /// <summary>Ends the animation: where it is, and nobody is told, or at its end values, and everybody is.</summary>
    public void StopAnimating(bool isComplete)
    {
        if (_isDebug) Log.Info($"{Tag}{Name} StopAnimating");
        if (isComplete) EngineHost.Current.Tweens.Complete(Object);
        EngineHost.Current.Tweens.Kill(Object);
        // The sequence in which the element's animations run must end as well, or it would go on beside the next one.
        _tweensSequence?.Kill();
        _tweensSequence = null;
        OnSequenceCompleteEvent = null;
        foreach (var tween in _animationTweens ?? []) tween.Stop();
    }

    /// <summary>Lets the animation play on another object; settings that name an object of their own keep it.</summary>
    public void SetTarget(SceneObject target)
    {
        if (_isDebug) Log.Info($"{Tag}{Name} SetTarget {target.Name}");
        var old = TargetObject;
        TargetObject = target;
        foreach (var tween in AnimationTweens)
            if (tween.Target is null || tween.Target == old) tween.SetTarget(target);
    }

    /// <summary>Finds the element's first animation of a certain class; animations of derived classes count, too.</summary>
    public bool TryGetTween<T>([NotNullWhen(true)] out T? tween) where T : class =>
        (tween = GetAllTweens<T>().FirstOrDefault()) is not null;

    public IEnumerable<T> GetAllTweens<T>() where T : class => AnimationTweens.OfType<T>();

    /// <summary>Calls back with each animation of the wanted class on this element, and with its number among them.</summary>
    public void GetAllTweens<T>(Action<T, int> callback) where T : class => GetAllTweens<T>().Visit(callback);

    private void Complete(Action? callback)
    {
        var listeners = OnSequenceCompleteEvent;
        OnSequenceCompleteEvent = null;
        _tweensSequence = null;
        listeners?.Invoke(this);
        callback?.Invoke();
    }
}
