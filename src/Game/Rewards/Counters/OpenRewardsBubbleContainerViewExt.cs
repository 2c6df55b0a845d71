using Farmstead.Core;
using Farmstead.Levels;
using Farmstead.Ui;

namespace Farmstead.Rewards;

/// <summary>Shows the rewards of a container in a bubble when it is clicked; the next click lets the bubble go.</summary>
public sealed class OpenRewardsBubbleContainerViewExt : ResourceContainerViewExt
{
    [Authored] private ButtonListener _buttonListener = null!;

    /// <summary>The rectangle of the rewards that the bubble is about.</summary>
    [Authored] private Rectangle _bubbleRoot = null!;

    [Authored] private UniversalInfoBubble _bubble = null!;

    private UniversalInfoBubble? _shownBubble;
    private bool _isBubbleOpened;
    private bool _isPointerOnButton;

    protected override void InitializeImpl() => this.Hear(_buttonListener, OnDown, OnUp, OnClick);

    protected override void DisposeImpl()
    {
        ForgetBubble();
        _isBubbleOpened = _isPointerOnButton = false;
    }

    private void OnDown(PointerRecord pointer) => _isPointerOnButton = true;

    private void OnUp() => _isPointerOnButton = false;

    private void OnClick()
    {
        if (_isBubbleOpened) _isBubbleOpened = false;
        else Open();
    }

    private void Open()
    {
        var seen = ComponentUtils.GetRectBounds(_bubbleRoot);
        var bubbles = ScreensManager.Instance.Exts.GetExt<ScreensInfoBubbleController>();
        if (bubbles?.TryShowNotExistedBubble(_bubble, seen.Center - (Screen.Size / 2), seen.Size) is not { } bubble) return;
        if (bubble.Exts.GetExt<RewardsSpawnerUniversalInfoBubbleExt>() is not { } rewards) return;
        rewards.Setup(ContainerView.RewardsEntities, ContainerView.VisualRoot);
        _isBubbleOpened = true;
        _shownBubble = bubble;
        bubble.OnHidden += OnBubbleHidden;
    }

    /// <summary>
    /// The touch that let the bubble go may be on the button: then the click that follows must not open it again.
    /// </summary>
    private void OnBubbleHidden(UniversalInfoBubble bubble)
    {
        ForgetBubble();
        if (!_isPointerOnButton) _isBubbleOpened = false;
    }

    private void ForgetBubble()
    {
        _shownBubble?.OnHidden -= OnBubbleHidden;
        _shownBubble = null;
    }
}
