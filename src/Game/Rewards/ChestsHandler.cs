using Farmstead.Services;

namespace Farmstead.Rewards;

/// <summary>Keeps the player's chests. There are none yet.</summary>
public sealed class ChestsHandler : Singleton<ChestsHandler>;
