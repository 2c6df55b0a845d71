using Farmstead.Core;
using Farmstead.Ui;

namespace Farmstead.Festival;

/// <summary>A balloon that the player can tap.</summary>
public sealed class BalloonView : Component, IFollower
{
    [Authored] private Button _button = null!;

    /// <summary>The balloon's rectangle, which moves through the balloons' area and is anchored on the area's middle.</summary>
    [Authored(Own = true)] private Rectangle _root = null!;

    [Authored] private DynamicUiElementsSequence _showAnimation = null!;

    /// <summary>Moves the balloon all the time.</summary>
    [Authored] private DynamicUiElementsSequence _idleAnimation = null!;

    /// <summary>Plays when the balloon bursts.</summary>
    [Authored] private DynamicUiElementsSequence _commonCollectAnimation = null!;

    /// <summary>
    /// A further animation of the bursting balloon, but not for the best rewards, which have their own words.
    /// </summary>
    [Authored] private DynamicUiElementsSequence? _rewardCollectAnimation;

    [Authored(Own = true)] private CanvasGroup _look = null!;

    /// <summary>
    /// The first and the last share of the balloon's way, on which it appears above the menu and fades into the sky.
    /// </summary>
    [Authored] private float _fadingShare;

    [Authored] private ScreenComponentCaller _caller = new();

    private Vector2 _start;
    private Vector2 _way;

    public BalloonInfo Info { get; private set; } = null!;

    public void Initialize(BalloonInfo info, ICanvasVisual visual, Vector2 area)
    {
        Info = info;
        var config = info.ConfigExt;
        _start = new Vector2(config.HorizontalPadding - area.X / 2, -config.SpawnBottomOffset - area.Y / 2);
        _way = new Vector2(area.X - 2 * config.HorizontalPadding, area.Y + config.SpawnBottomOffset + config.DespawnTopOffset);
        this.Hear(_button, Pop);
        this.Hear(info.HorizontalProgress, Place);
        this.Follow(info.VerticalProgress, Place);
        _rewardCollectAnimation?.ForceSetTargetValue(AnimationTargetValueType.Start);
        _commonCollectAnimation.ForceSetTargetValue(AnimationTargetValueType.Start);
        _showAnimation.ForceSetTargetValue(AnimationTargetValueType.Start);
        _showAnimation.AnimateShow(() => _idleAnimation.AnimateShow());
        _caller.ShowFor(this, Object, visual);
    }

    public void Dispose()
    {
        this.StopFollowing();
        _showAnimation.Close();
        _idleAnimation.Close();
        _commonCollectAnimation.Close();
        _rewardCollectAnimation?.Close();
        Info = null!;
    }

    private void Place()
    {
        var progress = Vector2.Clamp(
            new Vector2(Info.HorizontalProgress.Value, Info.VerticalProgress.Value), Vector2.Zero, Vector2.One);
        _root.AnchoredPosition = _start + _way * progress;
        // A balloon that bursts fades by itself.
        if (!Info.IsPopped && _fadingShare > 0) _look.Alpha = MathF.Min(progress.Y, 1 - progress.Y) / _fadingShare;
    }

    private void Pop()
    {
        if (Info.IsPopped) return;
        var info = Info;
        info.InvokeClicked(Transform.Position);
        _idleAnimation.Close();
        if (info.RewardConfig is not { IsTopRarity: true }) _rewardCollectAnimation?.AnimateShow();
        _commonCollectAnimation.AnimateShow(info.InvokeFinished);
    }
}

/// <summary>Shows a few words for a great reward from a balloon.</summary>
public sealed class RewardLabelView : Component
{
    [Authored] private TextUniversal _labelText = null!;
    [Authored] private DynamicShowHideUiElementsSequence _showHideAnimation = new();

    private bool _isCreated;

    public event Action<RewardLabelView>? OnComplete;

    public Color Color => _labelText.Color;

    public void Initialize()
    {
        if (!_isCreated) _showHideAnimation.Create();
        _isCreated = true;
        _showHideAnimation.Show(() => _showHideAnimation.Hide(() => OnComplete?.Invoke(this)));
    }

    public void Dispose()
    {
        OnComplete = null;
        _showHideAnimation.Close();
    }
}
