using Farmstead.Services;

namespace Farmstead.Competitions;

/// <summary>Runs the races against other farms. There are none yet.</summary>
public sealed class RegularCompetitionManager : Singleton<RegularCompetitionManager>;
