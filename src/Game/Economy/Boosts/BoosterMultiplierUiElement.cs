using Farmstead.Core;
using Farmstead.Ui;

namespace Farmstead.Economy;

/// <summary>Says by how much boosts multiply all income while any of them runs.</summary>
public sealed class BoosterMultiplierUiElement : Component, IScreenComponent
{
    /// <summary>The text of a boost: {0} is the factor.</summary>
    [Authored(Text = true)] private string _multiplierFormat = "x{0}";

    [Authored] private TextUniversal _multiplierText = null!;

    /// <summary>The part of the screen that is on while a boost multiplies the income.</summary>
    [Authored] private SwitchableUiElementBase _switchable = null!;

    private LevelProfitImpl _profit = null!;

    public ICanvasVisual VisualRoot { get; set; } = null!;

    public void Create() => _profit = ProfitService.Instance.IncomeBooster;

    public void Show() => this.Follow(_profit.OnVoidRefreshed, Refresh);

    private void Refresh()
    {
        var isBoosted = _profit.Value > 1;
        if (isBoosted)
            _multiplierText.SetText(
                _multiplierFormat, StringUtils.FloatingToString(_profit.Value, IncomeBoosterController.BoosterTextAmount));
        _switchable.SwitchActivity(isBoosted);
    }
}
