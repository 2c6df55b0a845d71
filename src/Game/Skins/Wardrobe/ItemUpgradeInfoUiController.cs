using Farmstead.Core;
using Farmstead.Economy;
using Farmstead.Money;
using Farmstead.States;
using Farmstead.Ui;

namespace Farmstead.Skins;

/// <summary>
/// Shows what would become of a piece of clothing with the others that the player has chosen to use up, and makes it so.
/// </summary>
public sealed class ItemUpgradeInfoUiController : Component, IScreenComponent
{
    [Authored] private LocalInventoryUpgradeSection _section = null!;
    [Authored] private Button _upgradeButton = null!;
    [Authored] private Button _selectAllButton = null!;
    [Authored] private Button _deselectAllButton = null!;
    [Authored] private SkinView _skinButton = null!;
    [Authored] private CommonProgressionUiControllerBase _progressionUiController = null!;
    [Authored] private ProgressIncomeProfitUiElement _incomeProfitUpgradeInfo = null!;

    /// <summary>What the piece brings besides income.</summary>
    [Authored] private ProfitsViewsContainer? _profitsUiContainer;

    /// <summary>A drawing that could take the piece as material.</summary>
    [Authored] private SkinView _blueprintElement = null!;

    /// <summary>What is seen while a drawing could take the piece as material.</summary>
    [Authored] private SwitchableUiElementBase _blueprintSwitcher = null!;

    [Authored] private TextUniversal _headerText = null!;
    [Authored] private TextUniversal _selectedButtonsCountText = null!;

    /// <summary>The text of the button that improves clothes: {0} is how many pieces are chosen as material.</summary>
    [Authored(Text = true)] private string _selectedButtonsCountTextFormat = "{0}";

    /// <summary>The words while too few pieces are chosen: {0} is how many more it takes, {1} the level.</summary>
    [Authored(Text = true)] private string _missingCountTextFormat = "{0}";

    /// <summary>
    /// The words while nothing is chosen and the player can do without too few pieces: {0} is how many are still to be found.
    /// </summary>
    [Authored(Text = true)] private string _findCountTextFormat = "{0}";

    /// <summary>How much experience the piece would gain.</summary>
    [Authored] private TextUniversal? _addedExpText;

    [Authored] private SwitcherValueContainer<SelectButtonState> _selectStateSwitcher = new();

    /// <summary>What is seen while there is no material to make the piece better.</summary>
    [Authored] private SwitchableUiElementBase _blockUpgradeSwitchable = null!;

    [Authored] private SwitchableUiElementBase? _maxLevelSwitchable;

    /// <summary>Plays whenever the bar comes to another level.</summary>
    [Authored] private DynamicShowHideUiElementsSequence _changeDynamic = new();

    /// <summary>Plays when the piece has become better.</summary>
    [Authored] private DynamicShowHideUiElementsSequence _upgradeAnimation = new();

    /// <summary>What the last upgrade has brought.</summary>
    [Authored] private TextUniversal? _gainText;

    /// <summary>The text after a piece of clothing was improved: {0} is the income that came on top, {1} the new level.</summary>
    [Authored(Text = true)] private string _gainFormat = "+{0}";

    private CommonProgressionController? _progression;
    private LocalCharacterSkinExt? _skin;
    private (int Now, int Then) _shownLevels;

    public enum SelectButtonState
    {
        /// <summary>There is nothing that the player can do without.</summary>
        None = 0,
        Select = 1,
        Deselect = 2,
    }

    public ICanvasVisual VisualRoot { get; set; } = null!;

    private IItemSkinReward Reward => _skin!.LocalReward;

    private float Income => Reward.RarityConfig.IncomeProfit?.ValueCurveByLevel.Evaluate(Reward.Level(_skin!.Skin)) ?? 0;

    public void Create()
    {
        _changeDynamic.Create();
        _upgradeAnimation.Create();
    }

    public void Show()
    {
        if (VisualRoot.ShowData is not InventoryItemUpgradePopupShowInfo info) return;
        (_skin, _shownLevels) = (info.SkinReward, (-1, -1));
        _headerText.SetText(Reward.ValueText, true);
        _skinButton.Initialize(_skin.Skin, VisualRoot);
        _incomeProfitUpgradeInfo.Initialize(Reward, Reward.Level(_skin.Skin), Reward.Level(_skin.Skin));
        SkinViews.ShowIfAny(
            _blueprintElement, _blueprintSwitcher, Reward.CharacterSkinInfo.BlueprintReward?.SkinEntity(0), VisualRoot);
        _progression = new CommonProgressionController(Reward.ExpSettings!);
        _progression.CurrentValue = _section.PreviewExp.Value;
        _progressionUiController.Initialize(_progression, VisualRoot);
        this.Hear(_section.PreviewExp, value => _progression.CurrentValue = value);
        this.Follow(_progressionUiController.CurrentValue, RefreshIncomeProfit);
        this.Hear(_progressionUiController.CurrentVisualLevel, _ => _changeDynamic.Show());
        _section.OnSelectedListChanged += RefreshBlock;
        this.AtEnd(() => _section.OnSelectedListChanged -= RefreshBlock);
        this.Hear(_selectAllButton, _section.SelectAll);
        this.Hear(_deselectAllButton, _section.DeselectAll);
        this.Hear(_upgradeButton, Upgrade);
        _changeDynamic.ForceHide();
        _upgradeAnimation.ForceHide();
        RefreshBlock();
    }

    public void Hide()
    {
        if (_skin is null) return;
        _skinButton.Dispose();
        _blueprintElement.Dispose();
        _profitsUiContainer?.Dispose();
        _progressionUiController.Dispose();
        _changeDynamic.Close();
        _upgradeAnimation.Close();
        _skin = null;
    }

    private void RefreshIncomeProfit(float exp)
    {
        var levels = (Now: Reward.Level(_skin!.Skin), Then: Reward.GetLevelSkin(exp));
        _incomeProfitUpgradeInfo.RefreshProfitInfo(levels.Now, levels.Then);
        if (levels == _shownLevels) return;
        _shownLevels = levels;
        _profitsUiContainer?.Dispose();
        _profitsUiContainer?.Show(Reward.CharacterSkinInfo, levels.Now, VisualRoot, levels.Then);
    }

    private void RefreshBlock()
    {
        var (isMax, chosen) = (Reward.IsMaxLevel(_skin!.Skin), _section.SelectedButtons.Count);
        // The window of the piece, which leads here, names the same number.
        if (chosen == 0 && new UpgradeMaterial(_skin).MissingCount is > 0 and var wanted)
            _selectedButtonsCountText.SetText(_findCountTextFormat, wanted);
        else if (!isMax && CountMissing() is > 0 and var missing)
            _selectedButtonsCountText.SetText(_missingCountTextFormat, missing, Reward.Level(_skin.Skin) + 2);
        else _selectedButtonsCountText.SetText(_selectedButtonsCountTextFormat, chosen);
        _addedExpText?.SetText(chosen > 0 ? "+{0}" : "", _section.PreviewExp.Value - _skin.LocalSave.Exp);
        _maxLevelSwitchable?.SwitchActivity(isMax);
        _blockUpgradeSwitchable.SwitchActivity(isMax || chosen == 0);
        _selectStateSwitcher.ApplyState(isMax ? SelectButtonState.None
            : chosen > 0 ? SelectButtonState.Deselect
            : _section.HasSpare ? SelectButtonState.Select : SelectButtonState.None);
    }

    /// <summary>
    /// How many more pieces the next level takes at least: first those that are there, then others to be found.
    /// </summary>
    private int CountMissing()
    {
        var (count, exp) = (0, Reward.ExpOfLevel(Reward.Level(_skin!.Skin) + 1) - _section.PreviewExp.Value);
        var left = _section.Buttons.Where(static button => !button.IsSelected.Value);
        foreach (var button in left.OrderByDescending(static button => button.CurrentExp))
        {
            if (exp <= 0) return count;
            exp -= button.CurrentExp;
            count++;
        }
        return count + UpgradeMaterial.CountAlike(Reward, exp);
    }

    private void Upgrade()
    {
        if (_section.SelectedButtons.Count == 0)
        {
            _section.PlayFailAnimation();
            return;
        }
        var income = Income;
        var material = _section.SelectedButtons.Select(static button => button.SkinElement.Entity!).ToList();
        LocalSkinsHandler.Instance.UpgradeSkin(_skin!, material, VisualRoot.FindPlacement());
        TellGain(Income - income);
        _section.CreateButtons();
        _section.SelectForNextLevel();
        // The button was not there yet when the player began to press.
        _upgradeButton.Object.RestFor();
        RefreshIncomeProfit(_skin!.LocalSave.Exp);
        if (Reward.IsMaxLevel(_skin.Skin)) Shrink();
    }

    /// <summary>
    /// At its best the piece needs no material any more, and the window no room for it. A second press would fall beside the
    /// smaller window and close it.
    /// </summary>
    private void Shrink()
    {
        foreach (var fitter in Object.GetBelow<CustomContentSizeFitter>()) fitter.ForceRefresh();
        ScreensManager.Instance.BlockUiFor("piece_is_best");
    }

    private void TellGain(float gain)
    {
        if (Reward.RarityConfig.IncomeProfit is { } income)
            _gainText?.SetText(
                gain > 0 ? _gainFormat : "", income.Config.ValueConvert.GetUiValue(gain), Reward.Level(_skin!.Skin) + 1);
        _upgradeAnimation.Show();
    }
}
