using Farmstead.Core;
using Farmstead.Rewards;

namespace Farmstead.Competitions;

/// <summary>One race of the player against rivals: who first has a set amount of a currency has won.</summary>
[Authored]
public sealed class CompetitionConfigInfo
{
    /// <summary>Names the race in saves.</summary>
    public string Id { get; set; } = "";

    /// <summary>Decides how fast each rival is.</summary>
    public OpponentsSetupImpl OpponentsSetup { get; set; } = null!;

    /// <summary>Decides what each place in the race wins.</summary>
    public PrizesSetupImpl PrizesSetupImpl { get; set; } = null!;

    /// <summary>How many rivals the race has.</summary>
    [Authored(Needed = true)] public int OpponentsCount { get; set; }

    /// <summary>
    /// The currency that the race's members collect. It belongs to the race alone, which empties the player's purse at its
    /// start.
    /// </summary>
    public RewardSO Currency { get; set; } = null!;

    /// <summary>The time that is left for the race at least, however late it begins.</summary>
    [Authored(Needed = true)] public TimeInfo Duration { get; set; }

    /// <summary>How much of the race's currency is needed to win the race.</summary>
    [Authored(Needed = true)] public int TargetValue { get; set; }

    /// <summary>The looks of the race's places from the first one down. All further places look like the last one.</summary>
    public PlaceViewConfig PlaceConfig { get; set; } = null!;

    /// <summary>The places of the race with what they win now.</summary>
    public List<PlaceInfo> CreatePlaceInfos()
    {
        var prizes = PrizesSetupImpl.Prizes(this);
        return [.. PlaceConfig.PlaceInfos.Select((view, i) =>
            new PlaceInfo(i, view, prizes.GetElementSafeByIndex(i, takeNearest: true).Rewards))];
    }
}

/// <summary>How the places of a race look.</summary>
public sealed class PlaceViewConfig : ConfigAsset
{
    /// <summary>The looks of a race's places, the first place first.</summary>
    [Authored(Needed = true)] public List<PlaceViewInfo> PlaceInfos { get; private set; } = [];
}

/// <summary>How a place in a race looks and what is said about it.</summary>
[Authored]
public sealed class PlaceViewInfo
{
    /// <summary>What a place in the race's ranking is called.</summary>
    [Authored(Text = true)] public string Name { get; set; } = "";

    /// <summary>Words for a player who has ended the race in this place.</summary>
    [Authored(Text = true)] public string Result { get; set; } = "";

    /// <summary>Sentences for a player in this place while the race goes on; one of them each time.</summary>
    [Authored(Text = true)] public List<string> Texts { get; set; } = [];

    /// <summary>Says at the end of the race whether a player in this place goes on.</summary>
    [Authored(Text = true)] public string Outcome { get; set; } = "";

    /// <summary>The medal of this place in the race.</summary>
    public Sprite Sprite { get; set; } = null!;

    /// <summary>The medal of this place in the race on the farm's screen, where it is small; left out, the usual one.</summary>
    public Sprite? GameScreenSprite { get; set; }

    /// <summary>The medal that the farm's screen shows for this place in the race.</summary>
    public Sprite SpriteOnFarm => GameScreenSprite ?? Sprite;

    /// <summary>Whether the window with the race's prizes names what this place wins.</summary>
    public bool ShouldShowRewardInInfo { get; set; } = true;

    /// <summary>The picture of the chest that is the prize for this place in the race.</summary>
    public Sprite MainRewardSprite { get; set; } = null!;

    /// <summary>The chest with the prize for this place in the race, as the player opens it.</summary>
    public RewardChestUiController Chest { get; set; } = null!;
}

/// <summary>A place of one race and what it wins.</summary>
public sealed class PlaceInfo(int index, PlaceViewInfo viewInfo, IReadOnlyList<CommonRewardEntity> prizes)
{
    /// <summary>The number of the place in the race; 0 is the first place.</summary>
    public int Index => index;

    public PlaceViewInfo ViewInfo => viewInfo;

    /// <summary>The race's prizes as they were written: whoever hands them over makes coins grow with the farm.</summary>
    public IReadOnlyList<CommonRewardEntity> Prizes => prizes;
}

/// <summary>The prizes that a place in a race wins.</summary>
[Authored]
public sealed class PlaceRewardsInfo
{
    [Authored(Needed = true)] public List<CommonRewardEntity> Rewards { get; set; } = [];
}

/// <summary>Decides what can be won in a race.</summary>
public abstract class PrizesSetupImpl
{
    /// <summary>
    /// The prizes for each place of a race from the first one down; the last entry serves all further places.
    /// </summary>
    public abstract IReadOnlyList<PlaceRewardsInfo> Prizes(CompetitionConfigInfo race);
}

/// <summary>Gives the same prizes to everybody in a place of a race.</summary>
public sealed class SpecificPrizesSetupImpl : PrizesSetupImpl
{
    [Authored] private List<PlaceRewardsInfo> _specificPrizes = [];

    public override IReadOnlyList<PlaceRewardsInfo> Prizes(CompetitionConfigInfo race) => _specificPrizes;
}

/// <summary>Gives each place in a race the prizes of the player's league.</summary>
public sealed class LeaguePrizesSetupImpl : PrizesSetupImpl
{
    public override IReadOnlyList<PlaceRewardsInfo> Prizes(CompetitionConfigInfo race) =>
        RegularCompetitionManager.Instance.GetCurrentPrizes(race);
}
