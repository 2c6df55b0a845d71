using Farmstead.Levels;
using Farmstead.Offers;
using Farmstead.Saving;
using Farmstead.Ui;

namespace Farmstead.DebugMenu;

/// <summary>Fills the debug menu: with what every game needs, and with what the features add.</summary>
public sealed class MarketingBuilder : Component
{
    /// <summary>The key under which the debug menu switches adverts off.</summary>
    public const string MarketingKey = "marketing";

    /// <summary>Rows of the debug menu that stand above all others.</summary>
    [Authored] private List<DebugRows> _firstRows = [];

    /// <summary>The rows of the features, in this order.</summary>
    [Authored] private List<DebugRows> _featureRows = [];

    private MarketingManager _manager = null!;

    /// <summary>Raised when somebody has chosen a level in the debug menu, before the game goes there.</summary>
    public event Action? OnDebugLevelSelected;

    /// <summary>Raised when the way to a level that was chosen in the debug menu has begun.</summary>
    public event Action? OnDebugLevelCreated;

    public void Initialize(MarketingManager manager)
    {
        _manager = manager;
        AddAll(_firstRows);
        AddStandardRows();
        AddAll(_featureRows);
    }

    private void AddAll(List<DebugRows> features)
    {
        foreach (var row in features.SelectMany(static feature => feature.Create())) _manager.AddElement(row);
    }

    private void AddStandardRows()
    {
        var adverts = AdvertisementManager.Instance;
        _manager.AddElement(new ToggleElement("Menu button visibility", _manager.MarketingMenuElement.SwitchVisibility, true));
        _manager.AddElement(
            new ToggleElement("Ui visibility", static isVisible => ScreensManager.Instance.IsUiActive = isVisible, true));
        _manager.AddElement(new PerformanceElement("Performance"));
        _manager.AddElement(new ToggleElement(
            "Ads disabling (FALSE = ENABLED)", isOff => adverts.SwitchAdsDisableWithSave(MarketingKey, isOff),
            adverts.GetAdDisable(MarketingKey)));
        _manager.AddElement(new EnumElement("Language", static language => Texts.Language = language, Texts.Languages));
        _manager.AddElement(new DateElement("DEBUG DATE"));
        // Nearly all records end in the same word, which would leave no room for the rest.
        var records = StovanicSave.Instance.FindKeys().ToDictionary(static key => key.Replace("SaveData", ""));
        _manager.AddElement(new EnumElement(
            "Begin anew with the next start", name => StovanicSave.Instance.Delete(records[name]), [.. records.Keys]));
        _manager.AddElement(
            new ButtonElement("Write the save as text", static () => StovanicSave.Instance.WriteAsText().Forget()));
        _manager.AddElement(new LocationElement("Choose level", LevelsManager.Instance.MainProvider.Config, CreateDebugLevel));
        _manager.AddElement(new LabelElement("LOCAL DEBUG"));
    }

    /// <summary>Leads to a level as if the player had finished all before it.</summary>
    private void CreateDebugLevel(CommonCreateLevelInfo request, CommonLocationsSettings settings)
    {
        if (request is not { LevelInfo: { } level, LocationInfo: { } location }) return;
        Listeners.Tell(OnDebugLevelSelected, this);
        _manager.Close();
        LevelsManager.Instance.SetupProvider(settings.Provider);
        ScreensManager.Instance.CloseAllPopupsForce();
        LocalGameManager.Instance.ShowTransitionTask(() => LevelDebugging.GoTo(level, location), TransitionType.Black);
        Listeners.Tell(OnDebugLevelCreated, this);
    }
}
