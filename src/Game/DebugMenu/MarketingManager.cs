using Farmstead.Money;
using Farmstead.Outside;
using Farmstead.Services;
using PurchaseType = Farmstead.Outside.AnalyticsKeys.PurchaseType;

namespace Farmstead.DebugMenu;

/// <summary>
/// The debug menu: a small button that opens a list of rows, each of which changes one thing of the running game.
/// </summary>
public sealed class MarketingManager : SingletonComponent<MarketingManager>
{
    public const string EventName = "player_cheater";

    /// <summary>Marks everything that the debug menu gives the player or takes.</summary>
    public static readonly ResourceChangeInfo ChangeInfo = new("marketing", "marketing", PurchaseType.Untracked);

    [Authored] private MarketingSettingsElement _marketingSettingsElement = null!;

    /// <summary>The object below which the rows of the debug menu are made, one below the other.</summary>
    [Authored] private SceneObject _elementsRoot = null!;

    [Authored] private UiElementsContainer _uiElementsContainer = null!;

    /// <summary>The small button that opens the debug menu.</summary>
    [Authored] public MarketingMenuElement MarketingMenuElement { get; private set; } = null!;

    /// <summary>Says which rows the debug menu has.</summary>
    [Authored] public MarketingBuilder Builder { get; private set; } = null!;

    private readonly List<ElementBase> _elements = [];

    public override void Initialize()
    {
        AnalyticsManager.Instance.SendEvent(EventName);
        Builder.Initialize(this);
        Close();
        _marketingSettingsElement.OnClose += Close;
        MarketingMenuElement.OnClicked += () => SwitchSettingsActivity(true);
    }

    /// <summary>Adds a row at the end.</summary>
    public void AddElement(ElementBase element)
    {
        if (_uiElementsContainer.ElementByType(element.FeatureType) is not { } template)
        {
            Log.Error(
                $"{element.Label} is missing in the debug menu: {_uiElementsContainer.Name} has no template for {element.FeatureType}.");
            return;
        }
        element.Bind(template.Instantiate(_elementsRoot));
        _elements.Add(element);
    }

    public void RemoveElement(Predicate<ElementBase> isMeant)
    {
        foreach (var element in _elements.FindAll(isMeant)) RemoveElement(element);
    }

    public void RemoveElement(ElementBase element)
    {
        if (_elements.Remove(element)) element.UiElement!.Object.Destroy();
    }

    /// <summary>Makes room for what a row has opened.</summary>
    public void Close() => SwitchSettingsActivity(false);

    private void SwitchSettingsActivity(bool isActive)
    {
        _marketingSettingsElement.SwitchActivity(isActive);
        MarketingMenuElement.SwitchActivity(!isActive);
    }
}
