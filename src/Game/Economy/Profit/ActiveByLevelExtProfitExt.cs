using Farmstead.Core;
using Farmstead.Levels;

namespace Farmstead.Economy;

/// <summary>Lets the bonuses to a number of the economy count only in levels that have a certain extension.</summary>
public sealed class ActiveByLevelExtProfitConfigExt : ProfitConfigExt, ICreatableProfitConfigExt
{
    /// <summary>The class of the extension that a level must have for this number of the economy to count there.</summary>
    [Authored] public Type TargetExt { get; private set; } = typeof(LocalLevelExt);

    public ProfitExt CreateProfitExt => new ActiveByLevelExtProfitExt(this);
}

public sealed class ActiveByLevelExtProfitExt(ActiveByLevelExtProfitConfigExt config) : ProfitExt
{
    /// <summary>
    /// Whether the bonuses to this number of the economy count in the present level. Before there is any level, everything
    /// counts.
    /// </summary>
    private bool _hasTarget = true;

    public override void Initialize()
    {
        LevelsManager.Instance.OnLevelCreated += Look;
        Look(LevelsManager.Instance.GetCurrentLevel<CommonLevel>());
    }

    public override void Dispose() => LevelsManager.Instance.OnLevelCreated -= Look;

    public override void RefreshValues(FloatValuesList source, FloatValuesList result)
    {
        foreach (var key in source.Keys) result.SetValue(key, _hasTarget ? source.GetValue(key) : 0);
    }

    private void Look(CommonLevel? level)
    {
        _hasTarget = level is null || (level.Exts.TryGetExtByType(config.TargetExt, out var ext) && !ext.IsDisabled);
        Profit.RefreshHandler();
    }
}

// Each of the extensions below belongs to a level, in which it lets the bonuses to the economy's number of the same name
// count.

public sealed class AllStationsIncomeMultProfitLevelExt : LocalLevelExt;

public sealed class AllStationsUpgradeSaleMultProfitLevelExt : LocalLevelExt;

public sealed class AllUpgradesSaleMultProfitLevelExt : LocalLevelExt;
