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
