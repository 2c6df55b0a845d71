using Farmstead.Levels;
using Farmstead.Ui;

namespace Farmstead.Money;

/// <summary>
/// Keeps a press from paying where the finger may have wanted something else: the first press only asks, and another one after a
/// moment pays.
/// </summary>
public sealed class PayQuestion
{
    /// <summary>Seconds without a press after which the next one is no part of a quick row of presses.</summary>
    private const double Calm = 0.4;

    /// <summary>Seconds for which the question holds.</summary>
    private const double Patience = 8;

    private double _lastPress = double.NegativeInfinity;

    /// <summary>Whether the player has been asked, and the next press may be the answer.</summary>
    public bool IsOpen => Clock.UnscaledTime - _lastPress < Patience;

    /// <summary>Called at each press; says whether it is the answer.</summary>
    public bool IsAnswered()
    {
        var sinceLast = Clock.UnscaledTime - _lastPress;
        var isAnswer = sinceLast is >= Calm and < Patience;
        _lastPress = isAnswer ? double.NegativeInfinity : Clock.UnscaledTime;
        return isAnswer;
    }

    public void Forget() => _lastPress = double.NegativeInfinity;
}

/// <summary>Asks before a price in gems is paid, since the button may lie under a finger that wanted something else.</summary>
public sealed class AskFirstSpendButtonExt : SpendButtonExt
{
    [Authored] private UniversalInfoBubble _bubble = null!;

    /// <summary>The question before the payment, right beside the price.</summary>
    [Authored(Text = true)] private string _question = "";

    private readonly PayQuestion _asked = new();

    /// <summary>Whether the player has been asked, and the next press may be the answer.</summary>
    public bool HasAsked => _asked.IsOpen;

    public override bool IsMeant()
    {
        if (SpendComponent.SpendSettings is not { Implementation: PremiumMoneyHandler } || _asked.IsAnswered()) return true;
        ScreensManager.Instance.Exts.GetExt<ScreensInfoBubbleController>()
            ?.ShowText(_bubble, SpendComponent.Rectangle, Texts.Get(_question));
        return false;
    }

    /// <summary>The next press asks again.</summary>
    public void Forget() => _asked.Forget();

    protected override void InitializeImpl() => Forget();
}
