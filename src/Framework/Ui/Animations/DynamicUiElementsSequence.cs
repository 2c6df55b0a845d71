using System.Diagnostics.CodeAnalysis;
using Farmstead.Core;

namespace Farmstead.Ui;

/// <summary>
/// Plays several animated elements one after the other or side by side. Without a list it plays the element beside it.
/// </summary>
public sealed class DynamicUiElementsSequence : Component
{
    /// <summary>Whether the elements are animated in real time, also while the game stands still.</summary>
    [Authored] private bool _isUnscaled = true;

    /// <summary>Seconds before the animation begins with which these parts of the interface appear.</summary>
    [Authored] private float _startShowDelay;

    [Authored] public DynamicUiSequenceInfo SequenceInfo { get; private set; } = new();

    /// <summary>How often the animation plays with which things appear; -1 without end.</summary>
    [Authored(Signed = true)] private int _showLoopsCount = 1;

    /// <summary>How fast the animations of the whole sequence play.</summary>
    [Authored] private float _sequenceTimeScale = 1;

    private bool _isCreated;

    /// <summary>The animation that is played over and over.</summary>
    private Sequence? _repeated;

    public Sequence? CurrentSequence { get; private set; }

    public bool IsAnimating => CurrentSequence is not null;

    public float StartShowDelay
    {
        get => _startShowDelay;
        set => _startShowDelay = value;
    }

    public void Create()
    {
        if (_isCreated) return;
        _isCreated = true;
        if (SequenceInfo.ElementInfos.Count == 0 && Get<DynamicUiElement>() is { } own)
            SequenceInfo.ElementInfos.Add(new DynamicUiElementInfo { AnimationTween = own });
        DynamicUiUtils.Setup(SequenceInfo.ElementInfos);
    }

    /// <summary>
    /// Plays the animation to the end values. Forced, it is there at once and has called back when this returns.
    /// </summary>
    public Sequence? AnimateShow(Action? callback = null, bool isForce = false) =>
        Play(AnimationTargetValueType.Target, callback, isForce);

    /// <summary>Plays the animation back to the values with which it started.</summary>
    public Sequence? AnimateHide(Action? callback = null, bool isForce = false) =>
        Play(AnimationTargetValueType.Start, callback, isForce);

    public Sequence Animate(AnimationTargetValueType targetValueType, Action? callback = null) =>
        (targetValueType == AnimationTargetValueType.Start ? AnimateHide(callback) : AnimateShow(callback))!;

    public void AnimateShowSilent() => AnimateShow();

    /// <summary>
    /// Plays the animation as before, from the beginning: for things that happen all the time, since it leaves no garbage.
    /// </summary>
    public void RepeatShow()
    {
        // Extensions of an animation change the animated object before each play, and only a newly made sequence lets them do
        // so.
        if (_repeated is null || SequenceInfo.ElementInfos.Exists(static i => i.AnimationTween.HasExts))
        {
            _repeated = AnimateShow();
            return;
        }
        _repeated.Restart();
        CurrentSequence = _repeated;
    }

    /// <summary>Jumps to the end values of the animations or back to their start values.</summary>
    public void ForceSetTargetValue(AnimationTargetValueType targetValueType)
    {
        Create();
        Stop();
        DynamicUiUtils.ForceSetTargetValue(SequenceInfo, targetValueType);
    }

    /// <summary>
    /// Ends an interface animation where it is and calls nobody back. What an owner plays on its own jumps to its end.
    /// </summary>
    public void Close()
    {
        Stop();
        DynamicUiUtils.Hide(SequenceInfo.ElementInfos);
    }

    public void SetTarget(SceneObject target)
    {
        foreach (var info in SequenceInfo.ElementInfos) info.AnimationTween.SetTarget(target);
    }

    /// <summary>Finds the first animation (tween) of a certain class in this sequence of animations.</summary>
    public bool TryGetTween<T>([NotNullWhen(true)] out T? tween) where T : class =>
        (tween = GetAllTweens<T>().FirstOrDefault()) is not null;

    public IEnumerable<T> GetAllTweens<T>() where T : class =>
        SequenceInfo.ElementInfos.SelectMany(i => i.AnimationTween.GetAllTweens<T>());

    /// <summary>
    /// Calls back with each tween of the wanted class in this animation, and with its number among them, over all animated
    /// elements.
    /// </summary>
    public void GetAllTweens<T>(Action<T, int> callback) where T : class => GetAllTweens<T>().Visit(callback);

    private Sequence? Play(AnimationTargetValueType targetValueType, Action? callback, bool isForce)
    {
        if (isForce)
        {
            ForceSetTargetValue(targetValueType);
            callback?.Invoke();
            return null;
        }
        Create();
        Stop();
        var outer = Tween.Sequence().WithTimeScale(DynamicUiUtils.TimeScale(_sequenceTimeScale)).InRealTime(_isUnscaled);
        var inner = DynamicUiUtils.Animate(SequenceInfo, targetValueType, _isUnscaled, () =>
        {
            // The callback may start the next play of the animation, which is then the current one.
            if (CurrentSequence == outer) CurrentSequence = null;
            callback?.Invoke();
        });
        if (targetValueType == AnimationTargetValueType.Target)
        {
            inner.WithLoops(_showLoopsCount);
            outer.WithDelay(Math.Max(_startShowDelay, 0));
        }
        return CurrentSequence = outer.Append(inner);
    }

    private void Stop()
    {
        CurrentSequence?.Kill();
        CurrentSequence = _repeated = null;
    }
}
