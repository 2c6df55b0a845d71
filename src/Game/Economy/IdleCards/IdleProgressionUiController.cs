using Farmstead.Core;
using Farmstead.Effects;
using Farmstead.Ui;

namespace Farmstead.Economy;

/// <summary>Lists the cards that its screen is about.</summary>
public sealed class IdleProgressionUiController : Component, IScreenComponent
{
    [Authored] private SceneObject _elementsSpawnRoot = null!;
    [Authored] private IdleProgressionUiElement _uiPrefab = null!;

    private readonly List<IdleProgressionUiElement> _elements = [];

    public ICanvasVisual VisualRoot { get; set; } = null!;

    public void Show()
    {
        if (VisualRoot.ShowData is not IIdleProgressionUiShowInfo { ProgressionManager: var manager }) return;
        manager.Refresh();
        for (var i = _elements.Count; i < manager.Models.Count; i++) _elements.Add(_uiPrefab.Instantiate(_elementsSpawnRoot));
        for (var i = 0; i < _elements.Count; i++)
        {
            _elements[i].Object.Active = i < manager.Models.Count;
            if (i < manager.Models.Count) _elements[i].Setup(manager.Models[i]);
        }
        this.Hear(manager.OnRefreshEvent, () => _elements.ForEach(static element => element.UpdateCard()));
    }

    public void Hide() => _elements.ForEach(static element => element.Clear());
}

/// <summary>One card: what it is, how far it is, and what the next level costs.</summary>
public sealed class IdleProgressionUiElement : Component, IFollower
{
    [Authored] private Button _button = null!;
    [Authored] private TextUniversal _headerText = null!;
    [Authored] private TextUniversal _levelInfoText = null!;
    [Authored] private TextUniversal _priceText = null!;
    [Authored] private TextUniversal? _valueText;
    [Authored] private SwitchableUiImageElement _iconSwitcher = null!;

    /// <summary>On while an advert pays.</summary>
    [Authored] private SwitchableUiElementBase _adSwitcher = null!;

    /// <summary>On while it can be had.</summary>
    [Authored] private SwitchableUiElementBase _lockedSwitcher = null!;

    /// <summary>Played when it was raised.</summary>
    [Authored] private EffectSpawner? _upgradeEffect;

    private IdleProgressionUiModel _model = null!;

    public void Setup(IdleProgressionUiModel model)
    {
        _model = model;
        _iconSwitcher.SetupCustomSprites(model.Icon, model.DisabledIcon ?? model.Icon);
        _headerText.SetText(model.Header, true);
        this.Hear(_button, model.TryBuy);
        this.Hear(model.SuccessUpgradeEvent, () => _upgradeEffect?.Spawn());
        UpdateCard();
    }

    public void Clear() => this.StopFollowing();

    public void UpdateCard()
    {
        Write(_levelInfoText, _model.LevelText);
        Write(_priceText, _model.PriceText);
        if (_valueText is not null) Write(_valueText, _model.ValueText);
        var canHave = _model.State is IdleProgressionCardState.Unlocked or IdleProgressionCardState.ADS;
        _adSwitcher.SwitchActivity(_model.State == IdleProgressionCardState.ADS);
        _lockedSwitcher.SwitchActivity(canHave);
        _iconSwitcher.SwitchActivity(canHave);
    }

    private static void Write(TextUniversal text, IdleCardText words) => text.SetText(words.Format, words.Value);
}
