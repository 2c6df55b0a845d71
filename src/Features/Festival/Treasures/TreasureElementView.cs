using Farmstead.Audio;
using Farmstead.Core;
using Farmstead.Levels;
using Farmstead.Ui;

namespace Farmstead.Festival;

/// <summary>A treasure as it lies in the level.</summary>
public sealed class TreasureElementView : Component, IFollower, IClickComponent, IIngameDirectionTarget
{
    /// <summary>Half the width of the number that rises from a found treasure.</summary>
    private const float NumberHalfWidth = 1.4f;

    [Authored] private ProgressUiElementBase? _timerProgress;

    /// <summary>What is shown while the treasure lies in the level for a limited time.</summary>
    [Authored] private SwitchableUiElementBase? _timerSwitcher;

    /// <summary>The point at a found treasure from which the text of what was in it rises.</summary>
    [Authored] private Transform _resultAnimationPoint = null!;

    [Authored] private OnLevelAnimatedNumberInfoUiElement _resultAnimationPrefab = null!;

    /// <summary>The text of the found treasure: {0} is what was in it, {1} how many times the first treasure.</summary>
    [Authored(Text = true)] private string _resultAnimationTextFormat = "{0}";

    [Authored] private DynamicUiElementsSequence _showAnimation = null!;
    [Authored] private DynamicUiElementsSequence _hideAnimation = null!;

    /// <summary>Moves the treasure all the time.</summary>
    [Authored] private DynamicUiElementsSequence _idleAnimation = null!;

    /// <summary>The animation of a tap on the treasure, which sounds higher for each further treasure.</summary>
    [Authored] private DynamicUiElementsSequence _clickAnimation = null!;

    /// <summary>Plays when a pointer has arrived at the treasure.</summary>
    [Authored] private DynamicUiElementsSequence _bounceAnimation = null!;

    private DynamicUiElementsSequence[]? _animations;

    public TreasureInfo TreasureInfo { get; private set; } = null!;

    public bool TakesTaps { get; private set; }

    public bool IsUrgent => TakesTaps;

    Transform IIngameDirectionTarget.Transform => Transform;

    public void Initialize(TreasureInfo info)
    {
        (TreasureInfo, TakesTaps) = (info, true);
        _timerSwitcher?.SwitchActivity(info.HasTimer);
        if (info.HasTimer && _timerProgress is not null) this.Follow(info.TimerProgress, _timerProgress.ApplyProgress);
        _animations ??= [_clickAnimation, _hideAnimation, _idleAnimation, _bounceAnimation, _showAnimation];
        foreach (var animation in _animations) animation.ForceSetTargetValue(AnimationTargetValueType.Start);
        _showAnimation.AnimateShow(() => _idleAnimation.AnimateShow());
    }

    public void ProcessInputClick()
    {
        if (!TakesTaps) return;
        var info = TreasureInfo;
        if (_clickAnimation.TryGetTween<ImpactUiAnimationTween>(out var impact)
            && impact.ImpactSettings.Impact.SfxUnit?.GetExt<AudioClimbExt>() is { } climb)
            climb.Progress = info.HuntProgress;
        _clickAnimation.AnimateShow();
        var number = PoolUtils.GetFromPool(
            _resultAnimationPrefab, LevelEdges.KeepSeen(_resultAnimationPoint.Position, NumberHalfWidth), Quaternion.Identity,
            info.Level.CanvasUiSpawnObjectsRoot?.Object);
        number.Text.Color = info.StreakConfig.TextColor;
        number.Text.SetText(_resultAnimationTextFormat, info.Rewards.FirstReward!.ValueText, info.Factor);
        number.Initialize(null);
        ProcessHide();
        info.InvokeClick();
    }

    public void ProcessHide()
    {
        TakesTaps = false;
        _idleAnimation.Close();
        _hideAnimation.AnimateShow(TreasureInfo.InvokeFinish);
    }

    public void Bounce() => _bounceAnimation.AnimateShow();

    public void Dispose()
    {
        this.StopFollowing();
        foreach (var animation in _animations ?? []) animation.Close();
        TreasureInfo = null!;
    }
}
