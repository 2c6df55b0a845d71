namespace Farmstead.Life;

/// <summary>The phases in which a restart in place tears the game down.</summary>
public enum GameRestartState
{
    None = 0,

    /// <summary>The old scene is about to go: component singletons switch themselves off.</summary>
    Prepare = 1,

    /// <summary>At a restart of the game, every service that exists once releases what it holds.</summary>
    Disposing = 2,

    /// <summary>Every singleton forgets its instance; the next access makes a new one.</summary>
    Clear = 3,
}
