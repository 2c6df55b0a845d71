using Farmstead.Core;
using Farmstead.Effects;
using Farmstead.Rewards;
using Farmstead.Ui;

namespace Farmstead.Levels;

/// <summary>Fills the greeting: the level, what it presents, and a gift.</summary>
public sealed class WelcomePopupController : Component, IFollower
{
    [Authored] private Image? _icon;
    [Authored] private TextUniversal _nameText = null!;

    /// <summary>The effect that plays in the level when the greeting goes.</summary>
    [Authored] private EffectSpawner _closeEffect = new();

    /// <summary>
    /// The object in the greeting that holds what a new level presents; none where the player knows it already.
    /// </summary>
    [Authored] private Rectangle? _infosRoot;

    [Authored] private Button _closeButton = null!;

    /// <summary>Shows the gift that the player gets with the greeting in a new place.</summary>
    [Authored] private RewardSpawner? _startCurrencySpawner;

    /// <summary>The objects that are on when the greeting has a gift.</summary>
    [Authored] private SwitchableUiElementBase? _startCurrencySwitcher;

    /// <summary>Rectangles that follow the size of the greeting.</summary>
    [Authored] private List<CustomContentSizeFitter> _sizeFitters = [];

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
        _startCurrencySwitcher?.SwitchActivity(info.CurrencyReward is not null);
        if (info.CurrencyReward is { } gift) _startCurrencySpawner?.Spawn(gift, popup);
        foreach (var fitter in _sizeFitters) fitter.ForceRefresh();
    }

    /// <summary>The greeting is over: the gift flies to its counter, and whoever waits for the player may go on.</summary>
    public void Dispose()
    {
        this.StopFollowing();
        _startCurrencySpawner?.TryPlayAnimation(
            RewardAnimationInfo.None, new CurrencyAnimationSpawnInfo(_closeButton.Transform.Position, null));
        PopupBase.ShowInfo!.Callback?.Invoke();
        if (_closeEffect.Spawn() is { } effect && PopupBase.ShowInfo.Level.CameraController is { } view)
            effect.Effect.Transform.Position = view.Position with { Z = 0 };
    }

    /// <summary>Takes the rewards and views of the greeting away, which is no longer seen.</summary>
    public void Clear()
    {
        _startCurrencySpawner?.DeSpawn();
        PoolUtils.ReturnAll(_welcomeInfos, static controller => controller.Dispose());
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
