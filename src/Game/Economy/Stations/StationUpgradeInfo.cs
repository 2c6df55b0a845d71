namespace Farmstead.Economy;

/// <summary>How the player is given the rewards of a grade.</summary>
/// <param name="WithAnimation">They fly to their counters.</param>
/// <param name="RewardsPositions">Where they start, in the order of the rewards.</param>
public readonly record struct StationUpgradeInfo(bool WithAnimation, IReadOnlyList<Vector3>? RewardsPositions = null);
