using Farmstead.Core;
using Farmstead.Levels;
using Farmstead.Life;
using Farmstead.Offers;
using Farmstead.Rewards;
using Farmstead.Saving;
using Farmstead.Services;

namespace Farmstead.Economy;

/// <summary>All boosts that multiply what guests pay. Those that run at the same time are added up.</summary>
public sealed class IncomeBoosterController : IFollower
{
    /// <summary>The group of all boosts among the additions to the income.</summary>
    public const string Key = "boost";

    /// <summary>How many decimals of a multiplier are shown.</summary>
    public const int BoosterTextAmount = 2;

    private readonly LevelProfitImpl _incomeBooster;
    private readonly BoosterControllerBase[] _controllers;
    private readonly CommonDateManager _dateManager = CommonDateManager.Instance;

    public IncomeBoosterController(LevelProfitImpl incomeBooster, BoosterManagerConfig config, ProfitService profitService)
    {
        _incomeBooster = incomeBooster;
        (Config, ProfitService) = (config, profitService);
        SaveData = StovanicSave.Instance.GetData<BoosterManagerSaveData>()!;
        if (config.DefaultReward is { } reward) DefaultReward = new CommonRewardEntity(reward, 0);

        ForeverBooster = new ForeverBoosterController(this, config.ForeverInfo);
        InGameBoosterController = new InGameBoosterController(this, config.InGameBoosterInfo);
        LargeBooster = new LargeTimeBoosterController(this, config.LargeBoosterInfo);
        SmallBooster = new SmallBoosterController(this, config.SmallBoosterInfo);
        _controllers = [InGameBoosterController, LargeBooster, SmallBooster, ForeverBooster];
        foreach (var controller in _controllers) controller.Initialize();

        this.EverySecond(RefreshTimers);
        this.HearReturn(RefreshTimers);
        foreach (var controller in _controllers)
        {
            controller.OnRefreshed += Write;
            Write(controller);
        }
        // The boost of the main screen is followed last: the glow over the staff greets a boost that begins, not one that
        // still runs when the game starts.
        IsActiveAd.OnValueChangedEvent += OnActiveAdChanged;
    }

    public BoosterManagerConfig Config { get; }

    public ProfitService ProfitService { get; }

    public BoosterManagerSaveData SaveData { get; }

    /// <summary>The reward that flies when the boost of the main screen begins.</summary>
    public CommonRewardEntity? DefaultReward { get; }

    public InGameBoosterController InGameBoosterController { get; }

    public LargeTimeBoosterController LargeBooster { get; }

    public SmallBoosterController SmallBooster { get; }

    public ForeverBoosterController ForeverBooster { get; }

    /// <summary>How many times as much income the boosts bring that the player keeps for good; a trial ends.</summary>
    public double LastingBoost => SaveData.HasBoosterForever.Value ? ForeverBooster.Multiplier.Value : 1;

    /// <summary>The boost of the main screen brings something now.</summary>
    public ChangeableValue<bool> IsActiveAd { get; } = new();

    public DateTime NowDate => _dateManager.NowWithOffset;

    /// <summary>
    /// How many minutes without boosts are worth as much as those that count of a time away until now, since boosts run on
    /// meanwhile.
    /// </summary>
    public double FindWorth(TimeSpan away, double minutes)
    {
        var boosts = Array.ConvertAll(_controllers, boost =>
            (Minutes: Math.Clamp((boost.FinishTime - NowDate + away).TotalMinutes, 0, minutes), Times: boost.Multiplier.Value));
        var plain = minutes - boosts.Max(static boost => boost.Minutes);
        return (plain + boosts.Sum(static boost => boost.Minutes * boost.Times)) / LastingBoost;
    }

    /// <summary>
    /// A clock that was set back since somebody last looked makes no boost longer, and brings none back that was over. Returns
    /// the boost's new end, and the time of this look by the machine's clock, which the game itself never sets back.
    /// </summary>
    internal (DateTime End, DateTime Seen) FollowClock(DateTime end, DateTime seen)
    {
        var now = _dateManager.Now;
        var setBack = seen > now ? seen - now : TimeSpan.Zero;
        // Damaged saves hold times that no boost reaches, and with which dates would end.
        end = end - DateTime.MinValue > setBack ? end - setBack : DateTime.MinValue;
        return (_dateManager.LimitWait(end, CommonDateManager.LongestOffset), now);
    }

    internal void Dispose() => this.StopFollowing();

    private void Write(BoosterControllerBase controller)
    {
        _incomeBooster.WriteValue(controller.Key, Key, controller.IsActive.Value ? controller.Multiplier.Value : 0);
        IsActiveAd.Value = _incomeBooster.TryGetValue(InGameBoosterController.Key, out var ad) && !MathUtils.IsEquals(ad, 0);
    }

    private void RefreshTimers()
    {
        // The time of an advert is taken off the clock afterwards: a boost that seems to end meanwhile still has some left.
        if (AdvertisementManager.IsCreated && AdvertisementManager.Instance.IsAdProcess) return;
        foreach (var controller in _controllers) controller.RefreshTimer();
    }

    private void OnActiveAdChanged(bool isActive)
    {
        if (isActive && LevelsManager.IsCreated) Level.Current?.IngameBoost.StartPlayWave();
    }
}
