using Farmstead.Core;
using Farmstead.Effects;
using Farmstead.Levels;
using Farmstead.Ui;

namespace Farmstead.Money;

/// <summary>Answers a press on a price that cannot be paid yet: says how much is missing.</summary>
public sealed class MissingAmountSpendButtonExt : SpendButtonExt
{
    [Authored] private GameImpactInfo _refusal = new();
    [Authored] private UniversalInfoBubble _bubble = null!;

    /// <summary>The words about missing money, with {0} for the amount and {1} for the picture of the currency.</summary>
    [Authored(Text = true)] private string _words = "";

    private static ScreensInfoBubbleController? Bubbles => ScreensManager.Instance.Exts.GetExt<ScreensInfoBubbleController>();

    public override void FailSpend(double target)
    {
        if (SpendComponent.SpendSettings is not { Implementation: ICurrencyHandler purse } price || purse.Balance >= target)
            return;
        _refusal.Impact();
        var words = Texts.Format(_words, price.GetText(target - purse.Balance), price.Sprite("")?.TextTag);
        Bubbles?.ShowText(_bubble, SpendComponent.Rectangle, words);
    }

    protected override void InitializeImpl()
    {
        SpendComponent.OnStateRefreshed += LeaveOncePayable;
        this.AtEnd(() => SpendComponent.OnStateRefreshed -= LeaveOncePayable);
    }

    private void LeaveOncePayable()
    {
        if (SpendComponent.CanSpend.Result) Bubbles?.TryHideText(SpendComponent.Rectangle);
    }
}
