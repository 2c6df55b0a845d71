using Farmstead.Core;
using Farmstead.Money;
using Farmstead.Services;
using Farmstead.Ui;

namespace Farmstead.Economy;

/// <summary>Adds something to the popup that pays for the time away.</summary>
[Authored]
public abstract class OfflineRewardPopupExtBase : IFollower
{
    /// <summary>Called once, before the first show of the popup.</summary>
    public virtual void Create() { }

    /// <summary>Called before each show of the popup.</summary>
    public virtual void SetInfo(OfflineRewardScreenShowInfo info) { }

    public virtual void Show() { }

    public virtual void Hide() { }
}

/// <summary>Tells how long the player was away, and how much of it counts when that is less.</summary>
public sealed class TimeProgressOfflineRewardPopupExt : OfflineRewardPopupExtBase
{
    private const int Sunrise = 6;
    private const int Sunset = 20;

    private static readonly TimeSpan LongestInHours = TimeSpan.FromDays(2);

    /// <summary>Shows how long the player was away, as a share of the longest time that is paid for.</summary>
    [Authored] private Image? _progressImage;

    [Authored] private TextUniversal _progressText = null!;

    /// <summary>
    /// The text of the time away: {0} is a number of minutes; the same with hours and days, and for a single hour.
    /// </summary>
    [Authored(Text = true)] private string _minutesFormat = "{0}";

    [Authored(Text = true)] private string _hourText = "";
    [Authored(Text = true)] private string _hoursFormat = "{0}";
    [Authored(Text = true)] private string _daysFormat = "{0}";

    /// <summary>Tells for how long the farm works alone without any bonus, with {0} for that time.</summary>
    [Authored] private TextUniversal? _limitText;

    [Authored(Text = true)] private string _limitTextFormat = "{0}";

    /// <summary>
    /// Tells for how long the farm works alone, with {0} for that time, and how to make it longer: for players who could do so, and have nothing yet that does.
    /// </summary>
    [Authored(Text = true)] private string _longerTextFormat = "{0}";

    [Authored] private List<CommonConditionBase> _longerConditions = [];

    /// <summary>How the longest time that counts is written.</summary>
    [Authored] private TimeVisualizeInfo _maxTimeText = new();

    /// <summary>On when the player reads more hours away than are paid.</summary>
    [Authored] private SwitchableUiElementBase? _limitSwitcher;

    /// <summary>On when the player has left by day.</summary>
    [Authored] private SwitchableUiElementBase? _leftByDaySwitcher;

    /// <summary>On when the player has come back by day.</summary>
    [Authored] private SwitchableUiElementBase? _backByDaySwitcher;

    public override void SetInfo(OfflineRewardScreenShowInfo info)
    {
        var (usual, longest) = (info.Entity.Config.OfflineMinutesRange.Max, info.Entity.MinutesRange.Max);
        WriteAbsence(info.Absence);
        var needsHint = longest - usual < 1 && CommonConditionsUtils.IsConditionsSuccess(_longerConditions);
        _limitText?.SetTime(needsHint ? _longerTextFormat : _limitTextFormat, TimeSpan.FromMinutes(usual), _maxTimeText);
        _limitSwitcher?.SwitchActivity((int)info.Absence.TotalHours > info.MinutesOffline / 60);
        if (_progressImage is not null) _progressImage.Amount = info.MinutesOffline / longest;
        var now = CommonDateManager.Instance.LocalNow;
        _leftByDaySwitcher?.SwitchActivity(IsDay(now - info.Absence));
        _backByDaySwitcher?.SwitchActivity(IsDay(now));
    }

    private static bool IsDay(DateTime time) => time.Hour is >= Sunrise and < Sunset;

    private void WriteAbsence(TimeSpan time)
    {
        if (time.TotalHours < 1) _progressText.SetText(_minutesFormat, (int)time.TotalMinutes);
        else if (time.TotalHours < 2) _progressText.SetText(_hourText, true);
        else if (time < LongestInHours) _progressText.SetText(_hoursFormat, (int)time.TotalHours);
        else _progressText.SetText(_daysFormat, (int)time.TotalDays);
    }
}

/// <summary>Shows what makes the farm earn more while nobody plays.</summary>
public sealed class MultiplierProfitOfflinePopupExt : OfflineRewardPopupExtBase
{
    [Authored] private LevelProfitView _multiplierProfit = null!;

    public override void Show() => _multiplierProfit.Initialize(ProfitService.Instance.OfflineIncome);

    public override void Hide() => _multiplierProfit.Dispose();
}

/// <summary>Switches an element on while the player has a certain bonus.</summary>
public sealed class OfflineBonusSwitcherPopupExt : OfflineRewardPopupExtBase
{
    [Authored] private ProfitServiceReward _reward = null!;
    [Authored] private SwitchableUiElementBase _switcher = null!;

    public override void Show() => _switcher.SwitchActivity(_reward.IsActive);
}

/// <summary>Tells how much longer the farm works alone thanks to clothes, cards and talents.</summary>
public sealed class TimeProfitOfflinePopupExt : OfflineRewardPopupExtBase
{
    /// <summary>On while more time counts than usual.</summary>
    [Authored] private SwitchableUiElementBase _timeProfitSwitcher = null!;

    [Authored] private TextUniversal _addedText = null!;
    [Authored(Text = true)] private string _addedFormat = "+{0}";
    [Authored] private TimeVisualizeInfo _timeVisualize = new();

    public override void SetInfo(OfflineRewardScreenShowInfo info)
    {
        var added = info.Entity.MinutesRange.Max - info.Entity.Config.OfflineMinutesRange.Max;
        _timeProfitSwitcher.SwitchActivity(added >= 1);
        _addedText.SetTime(_addedFormat, TimeSpan.FromMinutes(added), _timeVisualize);
    }
}

/// <summary>Sells several times the reward for gems.</summary>
public sealed class PremiumOfflineRewardPopupExt : OfflineRewardPopupExtBase
{
    [Authored] private MultiStateUiController _premiumButton = null!;
    [Authored] private TextUniversal _multiplierButtonText = null!;

    /// <summary>
    /// The button's text: {0} is the factor by which the reward grows, {1} a piece of the level's currency.
    /// </summary>
    [Authored(Text = true)] private string _multiplierButtonTextFormat = "x{0}";

    [Authored] private int _rewardMultiplier = 1;
    [Authored] private double _gemPrice;

    private OfflineRewardScreenShowInfo _info = null!;

    public override void SetInfo(OfflineRewardScreenShowInfo info) => _info = info;

    public override void Show()
    {
        _multiplierButtonText.SetText(_multiplierButtonTextFormat, _rewardMultiplier, LevelCurrencyIcon.TextTag);
        _premiumButton.SpendImpl?.SetSpendValue(_gemPrice, false);
        this.Hear(_premiumButton, Collect);
    }

    private void Collect() => _info.Popup!.Collect(_rewardMultiplier, _premiumButton.ChangeInfo);
}
