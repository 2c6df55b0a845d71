using System.Globalization;
using Farmstead.Core;

namespace Farmstead.Levels;

/// <summary>Asks how far the player is in a sequence of levels.</summary>
public abstract class LevelsCountCondition : OneCommonConditionBase, ISelfChecking
{
    /// <summary>The locations whose levels are counted, in their order of play.</summary>
    [Authored] protected CommonLocationsSettings Config { get; private set; } = null!;

    /// <summary>The count from which on the condition holds.</summary>
    [Authored(Needed = true), WonLevels] public int MinValue { get; private set; }

    public override IConditionController ConditionController => LevelsManager.Instance;

    protected sealed override bool IsSuccessImpl => GetCount(Config.Provider.Save) >= MinValue;

    /// <summary>
    /// The level's number in the text of the failed condition: the one after the last level that the player has to do first.
    /// </summary>
    public override string FailTextValue(in ConditionFailInfo info) => (MinValue + 1).ToString(CultureInfo.InvariantCulture);

    public IEnumerable<string> FindMistakes()
    {
        var levels = Config.LocationInfos.Sum(static location => location.LevelInfos.Count);
        if (MinValue > levels) yield return $"\"minValue\" is {MinValue}, but there are {levels} levels: hardly anybody would ever come that far.";
    }

    /// <summary>Says why conditions that must all hold never do: one begins only after another has ended.</summary>
    public static string? FindContradiction(IReadOnlyList<CommonConditionBase> conditions)
    {
        var counts = conditions.OfType<LevelsCountCondition>()
            .ToLookup(static condition => condition.IsRevert, static condition => condition.MinValue);
        var (begin, end) = (counts[false].DefaultIfEmpty().Max(), counts[true].DefaultIfEmpty(int.MaxValue).Min());
        return begin < end ? null : $"The conditions begin to hold at level {begin} and end at {end}: they never all hold.";
    }

    protected abstract int GetCount(LevelProviderSave save);
}

/// <summary>Holds after so many runs of levels, won or not.</summary>
public sealed class BattlesCountCondition : LevelsCountCondition
{
    protected override int GetCount(LevelProviderSave save) => save.BattlesCount.Value;
}

/// <summary>A condition that holds after so many levels were won.</summary>
public sealed class CompletedLevelsCondition : LevelsCountCondition
{
    public override string FailTextValue(in ConditionFailInfo info) => info.ValueType switch
    {
        ConditionFailValueType.Default => base.FailTextValue(info),
        ConditionFailValueType.Name => Config.LevelInfoByNumber(MinValue + 1).Level?.LevelInfoExt?.Name ?? "",
        _ => "",
    };

    protected override int GetCount(LevelProviderSave save) => save.CompletedLevelsCount.Value;
}

/// <summary>A condition that holds while a level runs.</summary>
public sealed class LevelStartedCondition : OneCommonConditionBase
{
    public override IConditionController ConditionController => LevelsManager.Instance;

    protected override bool IsSuccessImpl => LevelsManager.Instance.Provider.IsLevelStarted.Value;
}

/// <summary>A condition that holds from the second round through all locations on.</summary>
public sealed class LaterRoundCondition : OneCommonConditionBase
{
    public override IConditionController ConditionController => LevelsManager.Instance;

    protected override bool IsSuccessImpl => LevelsManager.Instance.MainProvider.Config.Round > 1;
}
