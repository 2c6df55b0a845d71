namespace Farmstead.Economy;

/// <summary>How the player is given the rewards of a station's grade.</summary>
/// <param name="WithAnimation">Whether the rewards fly to their counters.</param>
/// <param name="RewardsPositions">Where the rewards start to fly, in their order.</param>
public readonly record struct StationUpgradeInfo(bool WithAnimation, IReadOnlyList<Vector3>? RewardsPositions = null);
