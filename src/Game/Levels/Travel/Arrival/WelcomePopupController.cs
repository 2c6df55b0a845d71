using Farmstead.Core;
using Farmstead.Effects;
using Farmstead.Money;
using Farmstead.Rewards;
using Farmstead.Ui;

namespace Farmstead.Levels;

/// <summary>Fills the greeting: the level, what it presents, and a gift.</summary>
public sealed class WelcomePopupController : Component, IFollower
{
    /// <summary>The least room between the greeting and the lower edge of the screen.</summary>
    private const float Margin = 10;

    [Authored] private Image? _icon;
    [Authored] private TextUniversal _nameText = null!;

    /// <summary>Plays in the level when the greeting goes.</summary>
    [Authored] private EffectSpawner _closeEffect = new();

    /// <summary>
    /// The object in the greeting that holds what a new level presents; none where the player knows it already.
    /// </summary>
    [Authored] private Rectangle? _infosRoot;

    [Authored] private Button _closeButton = null!;

    /// <summary>Shows the gifts that the player gets with the greeting in a new place.</summary>
    [Authored] private RewardSpawner _giftsSpawner = new RewardViewSpawnInfo();

    /// <summary>On when the greeting has gifts.</summary>
    [Authored] private SwitchableUiElementBase _giftsSwitcher = null!;

    /// <summary>On when one of the greeting's gifts pays back what is of no use any more.</summary>
    [Authored] private SwitchableUiElementBase _refundSwitcher = null!;

    /// <summary>Rectangles that follow the size of the greeting.</summary>
    [Authored] private List<CustomContentSizeFitter> _sizeFitters = [];

    /// <summary>The greeting's panel. What lies in it becomes smaller when many gifts would not fit on the screen.</summary>
    [Authored] private Rectangle _panel = null!;

    private readonly List<LevelWelcomeUiController> _welcomeInfos = [];

    public WelcomePopupBase PopupBase { get; private set; } = null!;

    public void Initialize(WelcomePopupBase popup)
    {
        PopupBase = popup;
        var info = popup.ShowInfo!;
        _icon?.Sprite = info.WelcomeSprite;
        _nameText.SetText(info.Name, true);
        this.Hear(_closeButton, OnCloseButtonClicked);
        if (_infosRoot is not null) Present(info.Level.Setup.WelcomeInfos, _infosRoot);
        _giftsSwitcher.SwitchActivity(info.Gifts.Count > 0);
        _refundSwitcher.SwitchActivity(info.Gifts.Any(static gift => gift.Reward.BaseHandler is IPassingHandler));
        _giftsSpawner.Spawn(info.Gifts, popup);
        FitOnScreen();
        this.HearScreenSize(FitOnScreen);
    }

    /// <summary>The greeting is over: the gifts fly to their counters, and whoever waits for the player may go on.</summary>
    public void Dispose()
    {
        this.StopFollowing();
        _giftsSpawner.TryPlayAnimation(RewardAnimationInfo.None, CurrencyAnimationSpawnInfo.Default);
        PopupBase.ShowInfo!.Callback?.Invoke();
        if (_closeEffect.Spawn() is { } effect && PopupBase.ShowInfo.Level.CameraController is { } view)
            effect.Effect.Transform.Position = view.Position with { Z = 0 };
    }

    /// <summary>Takes the rewards and views of the greeting away, which is no longer seen.</summary>
    public void Clear()
    {
        _giftsSpawner.DeSpawn();
        PoolUtils.ReturnAll(_welcomeInfos, static controller => controller.Dispose());
    }

    /// <summary>The panel keeps its own scale, which its animation sets.</summary>
    private void FitOnScreen()
    {
        foreach (var fitter in _sizeFitters) fitter.ForceRefresh();
        var room = PopupBase.Rectangle.Size.Y - 2 * (Math.Abs(_panel.AnchoredPosition.Y) + Margin);
        var scale = Math.Min(1, room / _panel.Size.Y);
        foreach (var part in _panel.Object.Children) part.Transform.LocalScale = new Vector3(scale);
    }

    private void Present(List<LevelWelcomeLevelInfo> infos, Rectangle root)
    {
        foreach (var info in infos)
        {
            var controller = PoolUtils.GetFromPool(info.UiController, root.Object);
            controller.Initialize(info, this);
            _welcomeInfos.Add(controller);
        }
    }

    private void OnCloseButtonClicked() => PopupBase.ClosePopup();
}
