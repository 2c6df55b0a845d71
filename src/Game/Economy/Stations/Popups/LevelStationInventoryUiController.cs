using Farmstead.Core;
using Farmstead.Ui;

namespace Farmstead.Economy;

/// <summary>
/// Says in a station's popup how much Robin's clothes add to the income. A press leads to the window that tells it piece by
/// piece.
/// </summary>
public sealed class LevelStationInventoryUiController : Component, IScreenComponent
{
    [Authored] private TextUniversal _text = null!;

    /// <summary>The text of what worn clothes do for a station: {0} is how much they add.</summary>
    [Authored(Text = true)] private string _textFormat = "{0}";

    [Authored] private Button _button = null!;

    /// <summary>On while the player's clothes add anything to the station.</summary>
    [Authored] private SwitchableUiElementBase _switchable = null!;

    public ICanvasVisual VisualRoot { get; set; } = null!;

    public void Show()
    {
        if (VisualRoot.ShowData is not StationPopupInfoBase info) return;
        this.Hear(_button, info.Station.Level.RatingController.ShowPopup);
        this.Follow(ProfitService.Instance.IncomeMultiplier, Refresh);
    }

    private void Refresh()
    {
        var income = ProfitService.Instance.IncomeProfit;
        var added = income.TryGetGroup(LevelProfitImpl.SkinsKey, out var clothes) ? income.ValueForIds(clothes) : 0;
        _switchable.SwitchActivity(added > 0);
        _text.SetText(_textFormat, income.Config.ValueConvert.GetUiValue(added));
    }
}
