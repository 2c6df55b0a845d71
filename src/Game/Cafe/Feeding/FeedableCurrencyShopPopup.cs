using Farmstead.Core;
using Farmstead.Ui;

namespace Farmstead.Cafe;

public sealed class FeedableCurrencyShopShowInfo : PopupShowInfo
{
    public bool IsTutorialShow { get; init; }

    public IReadOnlyList<FeedableCurrencyInfo> Currencies { get; init; } = [];
}

/// <summary>The window where the food of all animals is cooked, and taken when it is ready.</summary>
public sealed class FeedableCurrencyShopPopup : PopupBase
{
    /// <summary>The template that is copied for each food.</summary>
    [Authored] private FeedableShopUiElement _feedablePrefab = null!;

    /// <summary>How one food is shown while the player learns about it.</summary>
    [Authored] private FeedableShopUiElement _tutorialFeedablePrefab = null!;

    [Authored] private SceneObject _feedablElementRoot = null!;
    [Authored] private Button _collectAllButton = null!;
    [Authored] private Button _infoButton = null!;

    /// <summary>The mark on the button while any food is ready.</summary>
    [Authored] private IndicatorComponent? _collectAllIndicator;

    /// <summary>On while any food is ready.</summary>
    [Authored] private SwitchableUiElementBase? _canAnyCollectSwitcher;

    /// <summary>The object below which food is put that flies to the player.</summary>
    [Authored] public SceneObject? SpawnCurrencyRoot { get; private set; }

    /// <summary>The part of the food's popup that is on while the player learns about food.</summary>
    [Authored] private SwitchableUiElementBase? _tutorialSwitcher;

    private readonly List<FeedableShopUiElement> _elements = [];

    public IReadOnlyList<FeedableShopUiElement> Elements => _elements;

    protected override void ShowImpl()
    {
        if (ShowData is FeedableCurrencyShopShowInfo info) Fill(info);
        this.Hear(_collectAllButton, CollectAll);
        this.Hear(_infoButton, static () => ScreensManager.Instance.ShowPopup<FeedableInfoPopup>());
    }

    protected override void HideImpl()
    {
        foreach (var element in _elements) element.Dispose();
    }

    /// <summary>The foods fade away with the window.</summary>
    protected override void HideFinishImpl() => PoolUtils.ReturnAll(_elements);

    private void Fill(FeedableCurrencyShopShowInfo info)
    {
        _tutorialSwitcher?.SwitchActivity(info.IsTutorialShow);
        foreach (var food in info.Currencies)
        {
            var element = PoolUtils.GetFromPool(
                info.IsTutorialShow ? _tutorialFeedablePrefab : _feedablePrefab, _feedablElementRoot);
            element.Initialize(food, this);
            _elements.Add(element);
            this.Hear(element.CookInfo.CookState, RefreshCanCollect);
        }
        RefreshCanCollect();
    }

    private void RefreshCanCollect()
    {
        var canCollect = _elements.Exists(static element => element.CookInfo.CookState.Value == FeedableCookState.Ready);
        _canAnyCollectSwitcher?.SwitchActivity(canCollect);
        _collectAllIndicator?.SetNotification(canCollect);
    }

    private void CollectAll()
    {
        foreach (var element in _elements) element.TryCollect();
    }
}

/// <summary>Explains how animals are fed.</summary>
public sealed class FeedableInfoPopup : PopupBase;
