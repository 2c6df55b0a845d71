namespace Farmstead.Profile;

/// <summary>Tells whether the profile service was reached and has a profile for the player.</summary>
public readonly record struct InitializationStatus
{
    /// <summary>Whether the player has a profile.</summary>
    public bool IsSuccess { get; init; }

    public bool IsCancelled { get; init; }

    public bool IsError { get; init; }

    /// <summary>Whether the profile service was not reached because the machine is offline.</summary>
    public bool IsConnectionError { get; init; }

    /// <summary>Whether the player's profile is new.</summary>
    public bool WasAccountCreated { get; init; }

    public Exception? Exception { get; init; }
}
