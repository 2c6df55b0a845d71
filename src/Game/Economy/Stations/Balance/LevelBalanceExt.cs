using Farmstead.Levels;

namespace Farmstead.Economy;

/// <summary>Gives the level tables of prices and incomes. Without them each station needs its own.</summary>
public sealed class LevelBalanceExt : LocalLevelExt
{
    [Authored] private LevelBalanceConfig? _config;

    public LevelBalanceConfig? Config => _config;
}
