using Farmstead.Core;
using Farmstead.Life;
using Farmstead.Services;

namespace Farmstead.Cafe;

public enum FeedableCookState
{
    None = 0,

    /// <summary>No animal eats this food yet.</summary>
    Locked = 1,

    Cooking = 2,
    Ready = 3,
}

/// <summary>Knows how far one kind of animal food in the cooking pot is.</summary>
public sealed class FeedableCookInfo(IFeedableCurrencyHandler handler) : IFollower
{
    private TimeSpan _fullDuration = handler.Config.CookDuration.Time;

    public IFeedableCurrencyHandler Handler => handler;

    public ChangeableValue<TimeSpan> TimeLeftCook { get; } = new();

    public ChangeableValue<FeedableCookState> CookState { get; } = new();

    public ChangeableValue<bool> CanCollect { get; } = new();

    public ChangeableValue<bool> CanCook { get; } = new();

    /// <summary>The condition that fails while nobody eats this food yet.</summary>
    public CommonConditionBase? FailCondition { get; private set; }

    /// <summary>How much of the food's cooking is left: it falls from 1 to 0.</summary>
    public double CookProgress => Math.Clamp(TimeLeftCook.Value / _fullDuration, 0, 1);

    public void Initialize()
    {
        this.Hear(TimeLeftCook, RefreshState);
        this.Hear(CanCook, RefreshState);
        this.Follow(CookState, state => CanCollect.Value = state == FeedableCookState.Ready);
        this.Hear(handler.FeedableSaveData.FinishCookDate, RefreshTimer);
        this.Follow(handler.Config.CookConditions, RefreshConditions);
        this.EverySecond(RefreshTimer);
        RefreshTimer();
    }

    /// <summary>
    /// Brings the time until the animals' food is cooked up to date. Nothing happens while no animal eats this food yet.
    /// </summary>
    public void RefreshTimer()
    {
        if (!CanCook.Value) return;
        var dates = CommonDateManager.Instance;
        var finish = handler.FeedableSaveData.FinishCookDate;
        finish.Value = dates.LimitWait(finish.Value, handler.Config.CookDuration.Time);
        TimeLeftCook.Value = finish.Value - dates.Now;
        // Food that is ready stays so when the clock is set back.
        if (TimeLeftCook.Value <= TimeSpan.Zero) handler.SetCookReady();
    }

    public void SetDuration(TimeSpan duration) => _fullDuration = duration;

    public void Dispose() => this.StopFollowing();

    private void RefreshConditions()
    {
        var canCook = CommonConditionsUtils.IsConditionsSuccess(handler.Config.CookConditions, out var failed);
        FailCondition = failed;
        CanCook.Value = canCook;
    }

    private void RefreshState() => CookState.Value = !CanCook.Value ? FeedableCookState.Locked
        : TimeLeftCook.Value <= TimeSpan.Zero ? FeedableCookState.Ready : FeedableCookState.Cooking;
}
