using Farmstead.Economy;
using Farmstead.Ui;

namespace Farmstead.Skins;

/// <summary>Tells how much income a piece of clothing brings on its level, and on another one.</summary>
public sealed class ProgressIncomeProfitUiElement : Component
{
    /// <summary>What is written where a piece brings no income: "+0%" would look like a mistake.</summary>
    private const string NoIncome = "–";

    [Authored] private TextUniversal _currentProfitText = null!;
    [Authored] private string _currentProfitFormat = "{0}";

    /// <summary>Seen while the piece brings any income.</summary>
    [Authored] private SceneObject? _currentLine;

    /// <summary>
    /// The lines with the income of a piece of clothing, seen while it brings any on its present level or on the one beside it.
    /// </summary>
    [Authored] private SceneObject? _allLines;

    [Authored] private TextUniversal? _nextLevelProfitText;

    /// <summary>Says how much more the piece brings on the other level.</summary>
    [Authored] private TextUniversal? _addProfitText;

    /// <summary>On when the piece is at its last level.</summary>
    [Authored] private SwitchableUiElementBase? _maxLevelSwitchable;

    /// <summary>On while a piece of clothing is shown with another level beside its present one.</summary>
    [Authored] private SwitchableUiElementBase? _levelChangedSwitchable;

    private ILocalSkinReward _reward = null!;

    public float CurrentValue { get; private set; }

    public float NextValue { get; private set; }

    private UpgradableItemProfitInfo? Income => _reward.RarityConfig.IncomeProfit;

    public void Initialize(ILocalSkinReward reward, int currentLevel, int nextLevel)
    {
        _reward = reward;
        RefreshProfitInfo(currentLevel, nextLevel);
    }

    public void RefreshProfitInfo(int currentLevel, int nextLevel)
    {
        _maxLevelSwitchable?.SwitchActivity(currentLevel == _reward.MaxLevel);
        _levelChangedSwitchable?.SwitchActivity(nextLevel != currentLevel);
        if (Income is not { } income) return;
        (CurrentValue, NextValue) =
            (income.ValueCurveByLevel.Evaluate(currentLevel), income.ValueCurveByLevel.Evaluate(nextLevel));
        _currentLine?.Active = CurrentValue > 0;
        _allLines?.Active = CurrentValue > 0 || NextValue > 0;
        _currentProfitText.SetText(
            CurrentValue > 0 ? _currentProfitFormat : NoIncome, income.Config.ValueConvert.GetUiValue(CurrentValue));
        _nextLevelProfitText?.SetText(_currentProfitFormat, income.Config.ValueConvert.GetUiValue(NextValue));
        _addProfitText?.SetText(
            nextLevel == currentLevel ? "" : "(+{0})", income.Config.ValueConvert.GetUiValue(NextValue - CurrentValue));
    }
}
