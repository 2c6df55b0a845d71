namespace Farmstead.Levels;

/// <summary>Why a level begins: with the game, or since the player has come there.</summary>
public enum StartLevelType
{
    None = 0,

    /// <summary>The level begins because the player has just started the game.</summary>
    StartCommon = 1,

    /// <summary>The level begins after the player has gone on to it.</summary>
    NextCommon = 2,
    Marathon = 3,

    /// <summary>The level begins after the player has come back from a place outside the farm's own levels.</summary>
    ReturnInCommon = 4,
}
