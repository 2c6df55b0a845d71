namespace Farmstead.Tasks;

/// <summary>How far the player has come with a mission.</summary>
public enum TaskState
{
    None = 0,
    Progress = 5,
    ReadyToCollect = 10,
    Completed = 20,
}

/// <summary>A mission that is going on, with its state and its progress.</summary>
public interface ITaskEntity
{
    TaskState TaskState { get; }

    TaskConfig TaskConfig { get; }

    int TaskProgress { get; }

    void SetProgress(int progress);
}

/// <summary>A manager that runs missions, keeps what is saved of them and says when they are done.</summary>
public interface ITasksManager
{
    IReadOnlyList<ITaskEntity> GetTasks { get; }
}
