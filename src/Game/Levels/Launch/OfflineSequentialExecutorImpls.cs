using System.Collections;
using Farmstead.Core;

namespace Farmstead.Levels;

/// <summary>Shows what a level has earned while nobody played, and lasts until the player is done with it.</summary>
public abstract class OfflineSequentialExecutorImpl : SequentialExecutorImpl
{
    /// <summary>The provider whose current level has earned while nobody played.</summary>
    protected abstract LevelProvider Provider { get; }

    public override IEnumerator ProcessRoutine()
    {
        var reward = Provider.GetCurrentLevel<Level>()?.OfflineRewardEntity;
        if (reward?.TryShowRewardPopupCoroutine(0) is { } taken) yield return taken;
    }
}

/// <summary>Shows the reward for the time away from the level that is played.</summary>
public sealed class CurrentLevelOfflineSequentialExecutorImpl : OfflineSequentialExecutorImpl
{
    protected override LevelProvider Provider => LevelsManager.Instance.Provider;
}

/// <summary>Shows the reward for the time away from the current level of one certain sequence.</summary>
public sealed class LevelOfflineSequentialExecutorImpl : OfflineSequentialExecutorImpl
{
    [Authored] private CommonLocationsSettings _settings = null!;

    protected override LevelProvider Provider => LevelsManager.Instance.ProviderByConfig(_settings);
}
