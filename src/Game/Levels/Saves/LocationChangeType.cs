namespace Farmstead.Levels;

/// <summary>How the player leaves a level.</summary>
public enum LocationChangeType
{
    None = 0,
    NextLocation = 1,
    NextLevel = 2,
}

/// <summary>What is still due to a player who has come to a level.</summary>
[Flags]
public enum LocationChangeState
{
    None = 0,
    GetReward = 1,
    ShowWelcome = 2,
    All = -1,
}
