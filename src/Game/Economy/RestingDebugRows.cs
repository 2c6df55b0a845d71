using Farmstead.DebugMenu;
using Farmstead.Levels;
using Farmstead.Life;
using Farmstead.Ui;

namespace Farmstead.Economy;

/// <summary>Rows of the debug menu for features that are ready, but that no part of the game opens yet.</summary>
public sealed class RestingDebugRows : DebugRows
{
    [Authored] private IdleProgressionConfig _progression = null!;
    [Authored] private IdleConfig _income = null!;

    /// <summary>Shows the income cards of both kinds.</summary>
    [Authored] private PopupBase _cardsPopup = null!;

    [Authored] private FeverModeSettings _fever = null!;
    [Authored] private PopupBase _feverPopup = null!;
    [Authored] private PlayerCharacteristicsConfig _characteristics = null!;
    [Authored] private PopupBase _characteristicsPopup = null!;

    /// <summary>The player's characteristics, such as speed, that developers can try out from the debug menu.</summary>
    [Authored] private List<PlayerCharacteristicsInfo> _triedOn = [];

    [Authored] private BonusContainerConfig _bonuses = null!;

    /// <summary>The bonus's button, which is added to the screen over the level.</summary>
    [Authored] private BonusUiController _bonusButton = null!;

    public override IEnumerable<ElementBase> Create()
    {
        var cards = new Lazy<IdleProgressionManager>(() => new IdleProgressionManager(_progression));
        var income = new Lazy<IdleController>(() => new IdleController(_income));
        var characteristics = new PlayerCharacteristicsManager(_characteristics);
        var fever = StartFever();
        return
        [
            new LabelElement("RESTING"),
            new ToggleElement("Bonuses", SwitchBonuses, false),
            new ButtonElement("Idle progression cards", () => Show(_cardsPopup, new CardsShowInfo(cards.Value))),
            new ButtonElement("Reset idle progression", () => cards.Value.ResetLevels()),
            new ButtonElement("Idle income cards", () => Show(_cardsPopup, new CardsShowInfo(income.Value))),
            new ButtonElement("Idle income", () =>
            {
                MarketingManager.Instance.Close();
                income.Value.CheckIdlePopup();
            }),
            new ButtonElement("Fever mode", () => Show(_feverPopup, new FeverShowInfo(fever))),
            new ButtonElement("Add to the fever", fever.AddDefaultValue),
            new ButtonElement(
                "Player characteristics", () => Show(_characteristicsPopup, new CharacteristicsShowInfo(characteristics))),
            new ToggleElement("Try other things on", isOn => characteristics.AddListTemporary(isOn ? _triedOn : []), false),
        ];
    }

    private static void Show(PopupBase template, PopupShowInfo info)
    {
        MarketingManager.Instance.Close();
        if (ScreensManager.Instance.GetScreen(template) is { } popup) ScreensManager.Instance.ShowPopup(popup, info);
    }

    private FeverModeInfo StartFever()
    {
        var fever = new FeverModeInfo(_fever);
        fever.Initialize();
        MainGameBehaviour.Instance.AddUpdater(EngineUpdateType.Default, () => fever.Update(Clock.Delta));
        return fever;
    }

    private void SwitchBonuses(bool isOn)
    {
        if (!isOn)
        {
            BonusManager.Instance.End();
            return;
        }
        BonusManager.Instance.Begin(_bonuses);
        if (LocalGameManager.Instance.CurrentScreen is not { ComponentCaller: { } widgets } screen
            || screen.Object.GetBelow<BonusUiController>().Count > 0)
            return;
        widgets.AddRoot(_bonusButton.Instantiate(screen.Object).Object);
    }

    private sealed class CardsShowInfo(IIdleProgressionManager manager) : PopupShowInfo, IIdleProgressionUiShowInfo
    {
        public IIdleProgressionManager ProgressionManager => manager;
    }

    private sealed class FeverShowInfo(FeverModeInfo fever) : PopupShowInfo, IFeverModeScreenInfo
    {
        public FeverModeInfo FeverModeInfo => fever;
    }

    private sealed class CharacteristicsShowInfo(PlayerCharacteristicsManager manager)
        : PopupShowInfo, IPlayerCharacteristicsScreenShowInfo
    {
        public PlayerCharacteristicsManager PlayerCharacteristicsManager => manager;
    }
}
