using Farmstead.Core;
using Farmstead.Levels;

namespace Farmstead.Economy;

// Levels already hold these. Whoever writes one of them takes it out of this file.

public sealed class LevelBoostersController : LevelController;

public sealed class LevelBoostersSave;

