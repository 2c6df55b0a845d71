using Farmstead.Core;

namespace Farmstead.Rewards;

// Levels already hold these. Whoever writes one of them takes it out of this file.

public sealed class CommonRewardEntity;

public sealed class ChestsHandler : Singleton<ChestsHandler>;

public sealed class LocalSkinsHandler : Singleton<LocalSkinsHandler>;
