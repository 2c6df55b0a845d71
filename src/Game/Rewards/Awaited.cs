using Farmstead.Core;

namespace Farmstead.Rewards;

// Others already hold these. Whoever writes one of them takes it out of this file.

public sealed class ChestsHandler : Singleton<ChestsHandler>;
