using Farmstead.Levels;
using Farmstead.Ui;

namespace Farmstead.Money;

/// <summary>
/// Asks before a price in gems is paid, since the button may lie under a finger that wanted something else: the first press only
/// asks, and another one after a moment pays.
/// </summary>
public sealed class AskFirstSpendButtonExt : SpendButtonExt
{
    /// <summary>Seconds without a press after which the next one is no part of a quick row of presses.</summary>
    private const double Calm = 0.6;

    /// <summary>Seconds for which the question holds.</summary>
    private const double Patience = 8;

    [Authored] private UniversalInfoBubble _bubble = null!;

    /// <summary>The question before the payment, right beside the price.</summary>
    [Authored(Text = true)] private string _question = "";

    private double _lastPress = double.NegativeInfinity;

    /// <summary>Whether the player has been asked, and the next press may be the answer.</summary>
    public bool HasAsked => Clock.UnscaledTime - _lastPress < Patience;

    public override bool IsMeant()
    {
        if (SpendComponent.SpendSettings is not { Implementation: PremiumMoneyHandler }) return true;
        var sinceLast = Clock.UnscaledTime - _lastPress;
        _lastPress = Clock.UnscaledTime;
        if (sinceLast is >= Calm and < Patience)
        {
            _lastPress = double.NegativeInfinity;
            return true;
        }
        ScreensManager.Instance.Exts.GetExt<ScreensInfoBubbleController>()
            ?.ShowText(_bubble, SpendComponent.Rectangle, Texts.Get(_question));
        return false;
    }

    protected override void InitializeImpl() => _lastPress = double.NegativeInfinity;
}
