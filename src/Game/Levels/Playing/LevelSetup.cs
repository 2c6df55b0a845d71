using Farmstead.Core;
using Farmstead.Effects;
using Farmstead.Money;

namespace Farmstead.Levels;

/// <summary>The numbers of a level, such as its prices and the speeds of its people.</summary>
[Authored]
public sealed class LevelSetup
{
    private const float PersonHalfWidth = 0.55f;

    /// <summary>The coins that a player begins with, before the multiplier and the factor of the building prices.</summary>
    [Authored(Needed = true)] public float StartCurrencyValue { get; set; } = 3;

    [Authored(Needed = true)] public float StartCurrencyMultiplier { get; set; } = 15;

    /// <summary>How fast the staff walk at the start, in units of the level a second.</summary>
    [Authored(Needed = true)] public float StartEmployeeSpeed { get; set; } = 3;

    /// <summary>How fast guests walk at the start, in units of the level a second.</summary>
    [Authored(Needed = true)] public float StartCustomerSpeed { get; set; } = 3;

    /// <summary>How much of the income a quest pays, where it names no amount.</summary>
    [Authored(Needed = true)] public double QuestRewardIncomeCoefficient { get; set; }

    /// <summary>The price of the way to the next level.</summary>
    public double GoNextLocationPrice { get; set; }

    /// <summary>What the way to the next level is paid with.</summary>
    public CommonSpendInfo GoNextLocationSpend { get; set; } = new();

    /// <summary>The lowest and the highest place of the camera; they must differ.</summary>
    [Authored(Signed = true)] public MinMaxFloat CameraMovingOffset { get; set; }

    /// <summary>
    /// Areas in which a person may stand so that neither the screen's edge nor its buttons hide a part of them.
    /// </summary>
    public List<Area> Sight { get; set; } = [];

    /// <summary>
    /// Areas where people may stand as well while a wide window shows what lies beside the game's screen: up to the things that
    /// hide them there.
    /// </summary>
    public List<Area> SightBeside { get; set; } = [];

    /// <summary>
    /// Each as its lower left corner and its size: no way of the staff may lead through it, and nobody steps aside into it.
    /// </summary>
    public List<Area> Water { get; set; } = [];

    /// <summary>Whether the level has evening or night, or the sun in its picture: no other sun rises over it.</summary>
    public bool HasLateSky { get; set; }

    /// <summary>The sound and the knock in the hand when a goal is done.</summary>
    public GameImpactInfo CompleteQuestImpact { get; set; } = new();

    /// <summary>
    /// The number of stations from which on each newly built one may let the game ask for a rating by the player; -1 never.
    /// </summary>
    public int ShowRateBuildStationIndex { get; set; }

    /// <summary>The factor of the prices of upgrades.</summary>
    [Authored(Needed = true)] public double UpgradesPriceCf { get; set; }

    /// <summary>The factor of the price of raising stations, where they take their prices from the table.</summary>
    [Authored(Needed = true)] public double StationsPriceCf { get; set; }

    /// <summary>The factor of the price of building stations, where they take their prices from the table.</summary>
    [Authored(Needed = true)] public double StationsBuildPriceCf { get; set; }

    /// <summary>The ends of the rating of how well the level earns, in percent.</summary>
    public MinMaxDouble ProfitRatingRange { get; set; }

    /// <summary>What greets the player who comes here.</summary>
    public List<LevelWelcomeLevelInfo> WelcomeInfos { get; set; } = [];

    /// <summary>Whether a figure that stands at a place is seen whole.</summary>
    public bool IsInSight(Vector3 feet)
    {
        var place = new Vector2(feet.X, feet.Y);
        if (IsIn(Sight, place)) return true;
        var edge = Screen.Seen.Width / 2 / ScreenMetrics.UnitsPerLevelUnit - PersonHalfWidth;
        return Screen.Beside > 0 && Math.Abs(place.X) < edge && IsIn(SightBeside, place);
    }

    private static bool IsIn(List<Area> areas, Vector2 place)
    {
        foreach (var area in areas)
            if (area.Contains(place)) return true;
        return false;
    }
}
