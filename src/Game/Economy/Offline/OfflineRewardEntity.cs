namespace Farmstead.Economy;

/// <summary>Has an income also while the game is closed.</summary>
public interface IOfflineController
{
    double OfflineIncomeInMinute { get; }
}

/// <summary>What is earned while the game is closed, and how the player gets it.</summary>
public sealed class OfflineRewardConfig : ConfigAsset;

/// <summary>Counts the time that the player is away. It pays nothing for it yet.</summary>
public sealed class OfflineRewardEntity(OfflineRewardConfig? config)
{
    public OfflineRewardConfig? Config => config;

    /// <summary>There is something to collect, and nothing stands in its way.</summary>
    public bool CanShowPopup => false;

    /// <summary>Makes the longest time that counts longer.</summary>
    public void SetRangeMaxMultiplier(float multiplier) { }

    public void Initialize() { }

    public void Dispose() { }
}
