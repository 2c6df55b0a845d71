namespace Farmstead.Tasks;

/// <summary>What a mission asks for, and how it helps the player with it.</summary>
public sealed class TaskConfig : ConfigAsset
{
    /// <summary>How the game helps the player with the task; left out, there is nothing to help with.</summary>
    [Authored] private TaskAction? _infoAction;

    /// <summary>The task's name in the statistics.</summary>
    [Authored] public string AnalyticsName { get; private set; } = "";

    /// <summary>Decides which of the player's deeds count for the task.</summary>
    [Authored] public TaskImpl Impl { get; private set; } = null!;

    public bool CanInteract => _infoAction is not null;

    public void Interact() => _infoAction?.Interact(this);
}
