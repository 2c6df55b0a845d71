using Farmstead.Core;
using Farmstead.Levels;
using Farmstead.Rewards;

namespace Farmstead.Festival;

/// <summary>One treasure of a hunt.</summary>
public sealed class TreasureInfo(
    TreasureController controller, StreakConfig streakConfig, CommonRewardsList rewards, int streakIndex) : IFollower
{
    /// <summary>Raised when the player has found the treasure.</summary>
    public event Action<TreasureInfo>? OnClickEvent;

    /// <summary>Raised when the treasure has gone from the level.</summary>
    public event Action<TreasureInfo>? OnFinishEvent;

    /// <summary>Raised when the treasure was not found in time.</summary>
    public event Action<TreasureInfo>? OnSkipEvent;

    /// <summary>The treasure as the player sees it; none while it does not lie in the level.</summary>
    public TreasureElementView? View { get; set; }

    public CommonRewardsList Rewards => rewards;

    /// <summary>The share of the hunt's treasures that come before this one.</summary>
    public float HuntProgress => (float)streakIndex / controller.AllTreasures.Count;

    public StreakConfig StreakConfig => streakConfig;

    /// <summary>How many times as much as the first treasure this one is worth, as it is shown.</summary>
    public int Factor => MathUtils.RoundToInt(streakConfig.RewardMultiplier);

    public Level Level => controller.LevelExt.LocalLevel;

    /// <summary>Whether the treasure waits for a limited time; the first one waits for ever.</summary>
    public bool HasTimer => streakIndex > 0;

    /// <summary>The time that is left to find the treasure.</summary>
    public ChangeableValue<TimeSpan> Timer { get; } = new(streakConfig.Timer.Time);

    /// <summary>What is left of the treasure's time, as a share of all of it.</summary>
    public ChangeableValue<float> TimerProgress { get; } = new(1);

    public ChangeableValue<bool> IsCompleted { get; } = new();

    /// <summary>Whether the player has seen the treasure arrive.</summary>
    public ChangeableValue<bool> IsCompletedVisual { get; } = new();

    public bool IsSkipped { get; private set; }

    public void Initialize()
    {
        this.Hear(controller.CanChangeVisual, RefreshCompletedVisual);
        this.Follow(IsCompleted, RefreshCompletedVisual);
        rewards.Initialize();
    }

    public void Update()
    {
        if (!HasTimer || IsCompleted.Value || IsSkipped) return;
        Timer.Value -= TimeSpan.FromSeconds(Clock.Delta);
        TimerProgress.Value = Math.Max(0, (float)(Timer.Value / streakConfig.Timer.Time));
        if (Timer.Value > TimeSpan.Zero) return;
        IsSkipped = true;
        OnSkipEvent?.Invoke(this);
    }

    public void InvokeClick()
    {
        OnClickEvent?.Invoke(this);
        IsCompleted.Value = true;
    }

    public void InvokeFinish() => OnFinishEvent?.Invoke(this);

    public void DisposeView()
    {
        if (View is not { } view) return;
        View = null;
        view.Dispose();
        PoolUtils.ReturnObject(view);
    }

    public void Dispose()
    {
        this.StopFollowing();
        DisposeView();
        rewards.Dispose();
    }

    private void RefreshCompletedVisual()
    {
        if (controller.CanChangeVisual.Result) IsCompletedVisual.Value = IsCompleted.Value;
    }
}
