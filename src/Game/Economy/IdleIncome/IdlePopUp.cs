using Farmstead.Core;
using Farmstead.Ui;

namespace Farmstead.Economy;

public sealed class IdlePopupShowInfo : PopupShowInfo
{
    public required IdleController Controller { get; init; }

    public required int Income { get; init; }
}

/// <summary>Pays what the cards have earned while nobody played, or more for an advert.</summary>
public sealed class IdlePopUp : PopupBase
{
    [Authored] private TextUniversal _incomeText = null!;
    [Authored] private Button _collectButton = null!;
    [Authored] private Button _collectIncreaseButton = null!;

    protected override void ShowImpl()
    {
        base.ShowImpl();
        if (ShowData is not IdlePopupShowInfo { Controller: var controller, Income: var income }) return;
        _incomeText.SetText("+ " + income.ToString(StringUtils.EnglishCulture), false);
        this.Hear(_collectButton, () => Collect(controller, income));
        this.Hear(_collectIncreaseButton, () => IdleController.Multiply(income, more => Collect(controller, more)));
    }

    private void Collect(IdleController controller, int income)
    {
        ClosePopup();
        controller.Collect(income);
    }
}
