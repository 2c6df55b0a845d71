using Farmstead.Core;
using Farmstead.Levels;

namespace Farmstead.Economy;

// Levels already hold these. Whoever writes one of them takes it out of this file.

public sealed class LevelBoostersController : LevelController;

public sealed class LevelIngameBoost : LevelController;

public sealed class LevelRatingController : LevelController;

public sealed class LevelBoostersSave;

public sealed class CommonSpendInfo;

public interface ICurrencyHandler;

public sealed class CoinsCurrencyHandler : Singleton<CoinsCurrencyHandler>, ICurrencyHandler;

public sealed class BonusManager : Singleton<BonusManager>;
