using Farmstead.Core;
using Farmstead.Money;
using Farmstead.Ui;

namespace Farmstead.Economy;

/// <summary>Adds something to the popup that pays for the time away.</summary>
[Authored]
public abstract class OfflineRewardPopupExtBase : IFollower
{
    /// <summary>Called once, before the first show.</summary>
    public virtual void Create() { }

    /// <summary>Before each show.</summary>
    public virtual void SetInfo(OfflineRewardScreenShowInfo info) { }

    public virtual void Show() { }

    public virtual void Hide() { }
}

/// <summary>Shows how much of the time that counts at most has passed.</summary>
public sealed class TimeProgressOfflineRewardPopupExt : OfflineRewardPopupExtBase
{
    [Authored] private Image _progressImage = null!;
    [Authored] private TextUniversal _progressText = null!;

    /// <summary>{0} is the time away, {1} the longest time that counts.</summary>
    [Authored(Text = true)] private string _progressTextFormat = "{0}/{1}";

    /// <summary>Tells for how long the farm works alone, with {0} for that time.</summary>
    [Authored] private TextUniversal? _limitText;

    [Authored(Text = true)] private string _limitTextFormat = "{0}";

    /// <summary>How the time away is written.</summary>
    [Authored] private TimeVisualizeInfo _currentTimeText = new();

    /// <summary>How the longest time is written.</summary>
    [Authored] private TimeVisualizeInfo _maxTimeText = new();

    public override void SetInfo(OfflineRewardScreenShowInfo info)
    {
        base.SetInfo(info);
        var longest = info.Entity.MinutesRange.Max;
        _progressText.SetText(_progressTextFormat, Write(info.MinutesOffline, _currentTimeText), Write(longest, _maxTimeText));
        _limitText?.SetText(_limitTextFormat, Write(longest, _maxTimeText));
        _progressImage.Amount = info.MinutesOffline / longest;
    }

    private static string Write(float minutes, TimeVisualizeInfo format) =>
        TimeSpanUtils.TimeToString(TimeSpan.FromMinutes(minutes), format);
}

/// <summary>Shows what makes the farm earn more while nobody plays.</summary>
public sealed class MultiplierProfitOfflinePopupExt : OfflineRewardPopupExtBase
{
    [Authored] private LevelProfitView _multiplierProfit = null!;

    public override void Show()
    {
        base.Show();
        _multiplierProfit.Initialize(ProfitService.Instance.OfflineIncome);
    }

    public override void Hide()
    {
        base.Hide();
        _multiplierProfit.Dispose();
    }
}

/// <summary>On while the player has a certain bonus.</summary>
public sealed class OfflineBonusSwitcherPopupExt : OfflineRewardPopupExtBase
{
    [Authored] private ProfitServiceReward _reward = null!;
    [Authored] private SwitchableUiElementBase _switcher = null!;

    public override void Show()
    {
        base.Show();
        _switcher.SwitchActivity(_reward.IsActive);
    }
}

/// <summary>On while more time counts than usual.</summary>
public sealed class TimeProfitOfflinePopupExt : OfflineRewardPopupExtBase
{
    [Authored] private SwitchableUiElementBase _timeProfitSwitcher = null!;

    public override void Show()
    {
        base.Show();
        _timeProfitSwitcher.SwitchActivity(ProfitService.Instance.OfflineDurationMult.Value > 1);
    }
}

/// <summary>Sells several times the reward for gems.</summary>
public sealed class PremiumOfflineRewardPopupExt : OfflineRewardPopupExtBase
{
    [Authored] private MultiStateUiController _premiumButton = null!;
    [Authored] private TextUniversal _multiplierButtonText = null!;

    /// <summary>{0} is the factor.</summary>
    [Authored(Text = true)] private string _multiplierButtonTextFormat = "x{0}";

    [Authored] private int _rewardMultiplier = 1;
    [Authored] private double _gemPrice;

    private OfflineRewardScreenShowInfo _info = null!;

    public override void SetInfo(OfflineRewardScreenShowInfo info)
    {
        base.SetInfo(info);
        _info = info;
    }

    public override void Show()
    {
        base.Show();
        _multiplierButtonText.SetText(_multiplierButtonTextFormat, _rewardMultiplier);
        _premiumButton.SpendImpl?.SetSpendValue(_gemPrice, false);
        this.Hear(_premiumButton, Collect);
    }

    private void Collect() => _info.Popup!.Collect(_rewardMultiplier, _premiumButton.ChangeInfo);
}
