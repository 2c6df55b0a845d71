using System.Collections;
using Farmstead.Core;

namespace Farmstead.Levels;

/// <summary>Why a level is made.</summary>
public enum StartLevelType
{
    None = 0,

    /// <summary>The game starts.</summary>
    StartCommon = 1,

    /// <summary>The player has gone on.</summary>
    NextCommon = 2,
    Marathon = 3,

    /// <summary>Back from a level of its own.</summary>
    ReturnInCommon = 4,
}

/// <summary>What happens at the launch of a level that is made for one reason.</summary>
[Authored]
public sealed class LevelLaunchInfo
{
    public StartLevelType Type { get; set; }

    /// <summary>Before the player is greeted.</summary>
    public SequentialExecutorImpl? BeforeWelcomeSequence { get; set; }

    /// <summary>When the level runs.</summary>
    public SequentialExecutorImpl Sequence { get; set; } = null!;
}

/// <summary>The first step that the game takes with a new level: it lets the player in.</summary>
public sealed class LevelLaunchController : LevelController, ISequentialExec
{
    /// <summary>The first one also serves every reason that none is for.</summary>
    [Authored] private List<LevelLaunchInfo> _launchInfos = [];

    public event Action? OnLaunchStart;

    /// <summary>The whole launch is over.</summary>
    public bool IsComplete { get; private set; }

    /// <summary>The player reads what the level has earned, or is about to.</summary>
    public bool IsOfflineShowed { get; private set; }

    public IEnumerator ProcessRoutine()
    {
        OnLaunchStart?.Invoke();
        Main.Provider?.StartLevel();
        IsComplete = true;
        yield break;
    }
}
