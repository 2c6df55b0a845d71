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
        if (FindWords(target) is not { } words) return;
        _refusal.Impact();
        Bubbles?.ShowText(_bubble, SpendComponent.Rectangle, words);
    }

    protected override void InitializeImpl()
    {
        SpendComponent.OnStateRefreshed += RefreshWords;
        this.AtEnd(() => SpendComponent.OnStateRefreshed -= RefreshWords);
    }

    /// <summary>Says how much is missing; nothing where money is not what the price lacks.</summary>
    private string? FindWords(double target) =>
        SpendComponent.SpendSettings is { Implementation: ICurrencyHandler purse } price && purse.Balance < target
            ? Texts.Format(_words, price.GetText(target - purse.Balance), price.Sprite("")?.TextTag)
            : null;

    /// <summary>Coins come in while the player reads, and make the missing amount smaller.</summary>
    private void RefreshWords()
    {
        if (SpendComponent.CanSpend.Result) Bubbles?.TryHideText(SpendComponent.Rectangle);
        else if (Bubbles?.FindText(_bubble, SpendComponent.Rectangle) is { } text && FindWords(SpendComponent.SpendValue) is { } words)
            text.SetText(words, true);
    }
}
