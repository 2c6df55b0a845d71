using System.Diagnostics.CodeAnalysis;
using Farmstead.Core;
using Farmstead.Effects;
using Farmstead.Ui;

namespace Farmstead.Economy;

/// <summary>Lists the income cards that its screen is about.</summary>
public sealed class IdleProgressionUiController : Component, IScreenComponent
{
    [Authored] private SceneObject _elementsSpawnRoot = null!;
    [Authored] private IdleProgressionUiElement _uiPrefab = null!;

    /// <summary>The kinds of income cards that are shown; left out, all.</summary>
    [Authored] private List<IdleProgressionType> _specificShowTypes = [];

    private readonly List<IdleProgressionUiElement> _elements = [];

    public ICanvasVisual VisualRoot { get; set; } = null!;

    public void Show()
    {
        if (VisualRoot.ShowData is not IIdleProgressionUiShowInfo { ProgressionManager: var manager }) return;
        manager.Refresh();
        foreach (var model in manager.Models)
        {
            if (_specificShowTypes.Count > 0 && !(model.Look is { } look && _specificShowTypes.Contains(look.Type))) continue;
            var element = PoolUtils.GetFromPool(model.Look?.UiPrefab ?? _uiPrefab, _elementsSpawnRoot);
            element.Object.MoveToFront();
            element.Setup(model, VisualRoot);
            _elements.Add(element);
        }
        this.Hear(manager.OnRefreshEvent, () => _elements.ForEach(static element => element.UpdateCard()));
    }

    /// <summary>Finds the card of a kind in the list, for whoever wants to point at it.</summary>
    public bool TryGetElement(IdleProgressionType type, [NotNullWhen(true)] out IdleProgressionUiElement? element) =>
        (element = _elements.Find(element => element.Model.Look?.Type == type)) is not null;

    public void Hide() => PoolUtils.ReturnAll(_elements, static element => element.Clear());
}

/// <summary>One income card in the list: what it is, how far it is, and what the next level costs.</summary>
public sealed class IdleProgressionUiElement : Component, IFollower
{
    [Authored] private Button _button = null!;
    [Authored] private TextUniversal _headerText = null!;
    [Authored] private TextUniversal _levelInfoText = null!;
    [Authored] private List<TextUniversal> _priceTexts = [];
    [Authored] private TextUniversal? _valueText;
    [Authored] private SwitchableUiImageElement _iconSwitcher = null!;

    [Authored] private SwitchableUiImageElement? _backgroundSwitcher;

    /// <summary>On while an advert pays for the card.</summary>
    [Authored] private SwitchableUiElementBase _adSwitcher = null!;

    /// <summary>On while the income card can be had.</summary>
    [Authored] private SwitchableUiElementBase _lockedSwitcher = null!;

    /// <summary>On while the income card has reached its last level.</summary>
    [Authored] private SwitchableUiElementBase? _maxSwitcher;

    /// <summary>Parts of the income card that grow with what is written in them.</summary>
    [Authored] private List<CustomResizableRect> _contentSizeFitters = [];

    /// <summary>Played when the player has raised the income card.</summary>
    [Authored] private EffectSpawner? _upgradeEffect;

    /// <summary>Shows and hides the smaller parts of an income card together with it.</summary>
    [Authored] private ScreenComponentCaller _screenComponentCaller = new();

    public IdleProgressionUiModel Model { get; private set; } = null!;

    public void Setup(IdleProgressionUiModel model, ICanvasVisual screen)
    {
        Model = model;
        _screenComponentCaller.ShowFor(this, Object, screen);
        if (model.Look is { BackgroundSprite: { } background } look)
            _backgroundSwitcher?.SetupCustomSprites(background, look.DisabledBackgroundSprite ?? background);
        if (model.EffectUpgradeUi is { } effect) _upgradeEffect?.Info.SourceEffect = effect;
        _iconSwitcher.SetupCustomSprites(model.Icon, model.DisabledIcon ?? model.Icon);
        _headerText.SetText(model.Header, true);
        this.Hear(_button, model.TryBuyCard);
        this.Hear(model.SuccessUpgradeEvent, () => _upgradeEffect?.Spawn());
        UpdateCard();
    }

    public void Clear() => this.StopFollowing();

    public void UpdateCard()
    {
        Write(_levelInfoText, Model.LevelText);
        foreach (var text in _priceTexts) Write(text, Model.PriceText);
        if (_valueText is not null) Write(_valueText, Model.ValueText);
        var isAdvert = Model.State == IdleProgressionCardState.ADS;
        var canHave = Model.State == IdleProgressionCardState.Unlocked || (isAdvert && Model.Look?.IsLockedByAd != true);
        _adSwitcher.SwitchActivity(isAdvert);
        _lockedSwitcher.SwitchActivity(canHave);
        _iconSwitcher.SwitchActivity(canHave);
        _backgroundSwitcher?.SwitchActivity(canHave);
        _maxSwitcher?.SwitchActivity(Model.State == IdleProgressionCardState.LockedMax);
        GuiUtils.ForceRefresh(_contentSizeFitters);
    }

    private static void Write(TextUniversal text, IdleCardText words) => text.SetText(words.Format, words.Value);
}
