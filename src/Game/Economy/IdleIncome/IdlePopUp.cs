using System.Globalization;
using Farmstead.Core;
using Farmstead.Ui;

namespace Farmstead.Economy;

public sealed class IdlePopupShowInfo : PopupShowInfo
{
    public required IdleController Controller { get; init; }

    public required int Income { get; init; }
}

/// <summary>A popup that pays what the cards have earned while nobody played, or more for an advert.</summary>
public sealed class IdlePopUp : PopupBase
{
    [Authored] private TextUniversal _incomeText = null!;
    [Authored] private Button _collectButton = null!;
    [Authored] private Button _collectIncreaseButton = null!;

    /// <summary>
    /// Lets the button that takes the cards' income as it is appear later than the one for an advert; left out, it is there
    /// from the start.
    /// </summary>
    [Authored] private CanvasGroup? _noThanksGroup;

    /// <summary>Seconds before the button appears that takes the cards' income as it is.</summary>
    [Authored] private float _beforeShowTime = 2;

    [Authored] private float _showTime = 1;

    /// <summary>The point where the coins begin to fly.</summary>
    [Authored(Own = true)] private Transform _currencySpawnPoint = null!;

    protected override void ShowImpl()
    {
        if (ShowData is not IdlePopupShowInfo { Controller: var controller, Income: var income }) return;
        _incomeText.SetText("+ " + income.ToString(CultureInfo.InvariantCulture), false);
        this.Hear(_collectButton, () => Collect(controller, income));
        this.Hear(_collectIncreaseButton, () => IdleController.Multiply(income, more => Collect(controller, more)));
        if (_noThanksGroup is { } group) Reveal(group);
    }

    private void Reveal(CanvasGroup group)
    {
        (group.Alpha, group.Interactable) = (0, false);
        var reveal = Tween.To(() => 0f, alpha => group.Alpha = alpha, 1, _showTime).WithDelay(_beforeShowTime)
            .OnComplete(() => group.Interactable = true);
        this.AtEnd(reveal.Kill);
    }

    private void Collect(IdleController controller, int income)
    {
        ClosePopup();
        controller.CollectMoneys(income, _currencySpawnPoint.Position);
    }
}
