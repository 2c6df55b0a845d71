namespace Farmstead.Window;

/// <summary>How a game should start.</summary>
public record StartRequest
{
    /// <summary>Whether a player plays. Everything else is for those who work on the game.</summary>
    public virtual bool IsPlay => true;

    /// <summary>The player's data folder; none was named for a trial that leaves no traces, or for the player's own.</summary>
    public string? DataFolder { get; init; }

    public string ContentFolder { get; init; } = Path.Combine(AppContext.BaseDirectory, "content");

    /// <summary>The seed of all random numbers: the same one gives the same game; none leaves it to chance.</summary>
    public int? Seed { get; init; }

    /// <summary>Whether the game starts with the debug menu and the cheats.</summary>
    public bool DebugMenu { get; init; }
}
