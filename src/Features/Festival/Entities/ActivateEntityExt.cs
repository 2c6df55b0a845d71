using Farmstead.Core;
using Farmstead.Money;
using Farmstead.Offers;
using Farmstead.Outside;
using Farmstead.Services;

namespace Farmstead.Festival;

/// <summary>Knows whether the festival runs and for how long still.</summary>
public sealed class ActivateEntityExt : FestivalEntityExt, IHandler
{
    /// <summary>Between two looks at the clock; after a longer time, the player was away.</summary>
    private static readonly TimeSpan LongestLook = TimeSpan.FromSeconds(10);

    private bool _isRefreshing;

    public FestivalActivitySaveData SaveData { get; private set; } = null!;

    public ChangeableValue<bool> IsActive { get; } = new();

    /// <summary>The time that is left to the festival.</summary>
    public ChangeableValue<TimeSpan> ActivityTimer { get; } = new();

    /// <summary>
    /// What is left, as a share of the longest time that it can last; without a limit, of its time from start to end.
    /// </summary>
    public ChangeableValue<float> ProgressRatio { get; } = new();

    /// <summary>The festival's time from its start to its end.</summary>
    public ChangeableValue<TimeSpan> SaveDuration { get; } = new();

    /// <summary>The most time that can be left to the festival.</summary>
    public TimeSpan MaxDuration { get; private set; } = TimeSpan.MaxValue;

    /// <summary>
    /// Whether the festival's last minutes went by while the game was closed or minimised, and the player was not told yet.
    /// </summary>
    public bool HasEndedUnseen { get; set; }

    /// <summary>When the player came back to the game after the festival's last minutes, in seconds of the game's clock.</summary>
    public double ReturnedAt { get; private set; }

    /// <summary>How long the festival has run.</summary>
    public TimeSpan TimeFromStart => SaveData.FinishTime.Value - SaveData.StartTime.Value - ActivityTimer.Value;

    // The present time with the offset for adverts: watching one uses up nothing of the festival.
    private static DateTime Now => CommonDateManager.Instance.NowWithOffset;

    /// <summary>Whether more time would fit in, so that nothing of it is lost.</summary>
    public bool HasRoomFor(TimeSpan time) => MaxDuration - ActivityTimer.Value >= time;

    /// <summary>Makes the festival longer, or starts it; a time below zero makes it shorter.</summary>
    public void AddTime(TimeSpan time)
    {
        var now = Now;
        var start = IsActive.Value ? SaveData.StartTime.Value : now;
        var total = time + ActivityTimer.Value;
        if (!IsActive.Value) CountStart();
        HasEndedUnseen = false;
        SaveData.StartTime.Value = start;
        SaveData.FinishTime.Value = now + (total < MaxDuration ? total : MaxDuration);
    }

    /// <summary>Ends the festival and remembers the whole minutes that were left.</summary>
    public void TryDeactivateWithRefund()
    {
        if (!IsActive.Value) return;
        SaveData.RefundCount = (int)ActivityTimer.Value.TotalMinutes;
        AddTime(-ActivityTimer.Value);
    }

    /// <summary>The player is no longer owed any time.</summary>
    public void RefundFinish() => SaveData.RefundCount = 0;

    protected override void CreateImpl()
    {
        SaveData = Entity.Manager.SaveData.ActivitySaves.ExtractValue(Entity.Id);
        if (!CommonDateManager.CanLast(SaveData.StartTime.Value, SaveData.FinishTime.Value)) ClearTimes();
        if (Entity.Config.GetExt<MaxDurationEntityConfigExt>() is { } longest) MaxDuration = longest.MaxDuration.Time;
    }

    protected override void InitializeImpl()
    {
        this.Hear(SaveData.FinishTime, RefreshSaveDuration);
        this.Follow(SaveData.StartTime, RefreshSaveDuration);
        this.Follow(SaveData.FinishTime, RefreshActive);
        this.Hear(IsActive, IsActiveOnValueChanged);
        var dates = CommonDateManager.Instance;
        dates.OnTickEvent += RefreshActive;
        this.AtEnd(() => dates.OnTickEvent -= RefreshActive);
    }

    private void RefreshSaveDuration() => SaveDuration.Value = SaveData.FinishTime.Value - SaveData.StartTime.Value;

    private void RefreshActive()
    {
        // Whoever hears that the festival has ended clears its times, which calls this method again: that inner call does
        // nothing.
        if (_isRefreshing || AdvertisementManager.Instance.IsAdProcess) return;
        _isRefreshing = true;
        FollowClock();
        WaitForPlayer();
        var left = SaveData.FinishTime.Value - Now;
        if (left < TimeSpan.Zero) left = TimeSpan.Zero;
        var whole = MaxDuration == TimeSpan.MaxValue ? SaveDuration.Value : MaxDuration;
        ProgressRatio.Value = whole > TimeSpan.Zero ? (float)(left / whole) : 0;
        ActivityTimer.Value = left;
        IsActive.Value = left > TimeSpan.Zero;
        _isRefreshing = false;
    }

    /// <summary>A clock that was set back behind the start makes the festival no longer.</summary>
    private void FollowClock()
    {
        var setBack = CommonDateManager.Instance.SetBackBehind(SaveData.StartTime.Value);
        if (setBack == TimeSpan.Zero) return;
        SaveData.StartTime.Value -= setBack;
        SaveData.FinishTime.Value -= setBack;
    }

    /// <summary>The very first festival lasts until the player has seen all of it.</summary>
    private void WaitForPlayer()
    {
        var away = Now - SaveData.SeenTime;
        if (SaveData.WaitsForPlayer && SaveData.SeenTime >= SaveData.StartTime.Value && away > LongestLook)
        {
            SaveData.StartTime.Value += away;
            SaveData.FinishTime.Value += away;
        }
        if (away > LongestLook && SaveData.FinishTime.Value > SaveData.SeenTime && SaveData.FinishTime.Value <= Now)
            (HasEndedUnseen, ReturnedAt) = (true, Clock.UnscaledTime);
        SaveData.SeenTime = Now;
    }

    private void IsActiveOnValueChanged(bool isActive)
    {
        if (!isActive) ClearTimes();
    }

    private void ClearTimes()
    {
        SaveData.FinishTime.Value = DateTime.MinValue;
        SaveData.StartTime.Value = DateTime.MinValue;
        SaveData.WaitsForPlayer = false;
    }

    private void CountStart()
    {
        SaveData.WaitsForPlayer = Entity.Manager.SaveData.AllStartsCount == 0;
        SaveData.StartsCount++;
        Entity.Manager.SaveData.AllStartsCount++;
        AnalyticsManager.Instance.SendEvent("festival_start", new Dictionary<string, object>
        {
            ["festival_name"] = Entity.Config.AnalyticsName,
            ["festival_start_count"] = SaveData.StartsCount,
        });
    }
}
