using System.Globalization;
using Farmstead.Cafe;
using Farmstead.Core;

namespace Farmstead.Economy;

/// <summary>How strong an upgrade is on a level, and whom it is about.</summary>
[Authored]
public abstract class UpgradeImplData
{
    /// <summary>How much the upgrade adds, as the player reads it.</summary>
    public abstract string UiValueText { get; }

    public abstract int AnalyticsValue { get; }

    public abstract string AnalyticsId { get; }
}

/// <summary>An upgrade that multiplies a value.</summary>
public abstract class ValueUpgradeImplData : UpgradeImplData
{
    /// <summary>The factor of the upgrade.</summary>
    public abstract float Value { get; set; }

    public override string UiValueText => StringUtils.FloatingToString(Value);

    public override int AnalyticsValue => MathUtils.RoundToInt(Value);

    public override string AnalyticsId => "";
}

public abstract class StationUpgradeData : ValueUpgradeImplData;

/// <summary>One piece of a station's goods brings so many times as much.</summary>
public sealed class AddStationIncomeUpgradeData : StationUpgradeData
{
    [Authored(Least = 1)] public override float Value { get; set; } = 1;
}

/// <summary>One piece of a station's goods takes so many times as long: 0.5 is twice as fast.</summary>
public sealed class ReduceStationCookingTimeUpgradeData : StationUpgradeData
{
    [Authored(Needed = true, Most = 1)] public override float Value { get; set; } = 1;

    /// <summary>How much less time the station's goods take, in percent.</summary>
    public override string UiValueText => StringUtils.FloatingToString((1 - Value) * 100, 0);

    public override int AnalyticsValue => MathUtils.RoundToInt(1 / Value);
}

/// <summary>An upgrade that is about people in the level.</summary>
public abstract class CharactersUpgradeData : UpgradeImplData
{
    /// <summary>The people whom the upgrade is about.</summary>
    [Authored] public LevelCharactersContainer? Container { get; private set; }

    public virtual LevelCharactersContainer? ResultContainer => Container;

    public override string AnalyticsId => ResultContainer?.Id ?? "";
}

/// <summary>Brings so many more people into the level.</summary>
public abstract class AddCharacterUpgradeData : CharactersUpgradeData
{
    [Authored(Needed = true)] public int Count { get; set; } = 1;

    public override string UiValueText => Count.ToString(CultureInfo.InvariantCulture);

    public override int AnalyticsValue => Count;
}

/// <summary>Brings more guests: to one group of them, or wherever there is room.</summary>
public sealed class AddCustomerUpgradeData : AddCharacterUpgradeData
{
    /// <summary>Lets the guests come that the upgrade adds, unless a container for them is named.</summary>
    [Authored] public CustomerDirector? CustomerDirector { get; private set; }

    public override LevelCharactersContainer? ResultContainer => CustomerDirector?.Container ?? Container;
}

public sealed class AddEmployeeUpgradeData : AddCharacterUpgradeData;

public sealed class SpeedCharactersUpgradeData : CharactersUpgradeData
{
    /// <summary>How many times as fast the staff walk with the upgrade.</summary>
    [Authored(Least = 1, Most = 4)] public float SpeedValue { get; set; } = 1;

    /// <summary>By how many percent the staff walk faster.</summary>
    public override string UiValueText => StringUtils.FloatingToString((SpeedValue - 1) * 100, 0);

    public override int AnalyticsValue => MathUtils.RoundToInt(SpeedValue);
}
