using Farmstead.Services;

namespace Farmstead.Competitions;

/// <summary>Counts what the player does for the missions. There are none yet, so that whatever is reported is not needed.</summary>
public sealed class TasksManager : Singleton<TasksManager>
{
    /// <summary>The player has done so much more of a kind; with a key, only missions that ask for it hear of it.</summary>
    public void AddProgress<T>(int progress, string key = "") where T : TaskImpl { }

    /// <summary>The player has so much of a kind now.</summary>
    public void SetProgress<T>(int progress, string key = "") where T : TaskImpl { }
}
