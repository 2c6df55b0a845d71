using Farmstead.Core;
using Farmstead.Rewards;

namespace Farmstead.Competitions;

/// <summary>One race of the player against rivals: who first has a set amount of a currency has won.</summary>
[Authored]
public sealed class CompetitionConfigInfo
{
    /// <summary>Names the race in saves.</summary>
    [Guid] public string Id { get; set; } = "";

    /// <summary>Decides how fast each rival is.</summary>
    public OpponentsSetupImpl OpponentsSetup { get; set; } = null!;

    /// <summary>Decides what each place wins.</summary>
    public PrizesSetupImpl PrizesSetupImpl { get; set; } = null!;

    [Authored(Needed = true)] public int OpponentsCount { get; set; }

    /// <summary>
    /// What everybody collects. It belongs to the race alone, which empties the player's purse at its start.
    /// </summary>
    public RewardSO Currency { get; set; } = null!;

    /// <summary>The time that is left at least, however late the race begins.</summary>
    [Authored(Needed = true)] public TimeInfo Duration { get; set; }

    /// <summary>How much of the currency is needed to win.</summary>
    [Authored(Needed = true)] public int TargetValue { get; set; }

    /// <summary>The looks of the places from the first one down. All further places look like the last one.</summary>
    public PlaceViewConfig PlaceConfig { get; set; } = null!;

    /// <summary>The places with what they win now.</summary>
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
    /// <summary>How each place looks, the first one first.</summary>
    [Authored(Needed = true)] public List<PlaceViewInfo> PlaceInfos { get; private set; } = [];
}

/// <summary>How a place looks and what is said about it.</summary>
[Authored]
public sealed class PlaceViewInfo
{
    /// <summary>What the place is called in the ranking.</summary>
    [Authored(Text = true)] public string Name { get; set; } = "";

    /// <summary>Words for a player who has ended the race there.</summary>
    [Authored(Text = true)] public string Result { get; set; } = "";

    /// <summary>Sentences for a player who is there while the race goes on; one of them each time.</summary>
    [Authored(Text = true)] public List<string> Texts { get; set; } = [];

    /// <summary>Says at the end of the race whether the player goes on.</summary>
    [Authored(Text = true)] public string Outcome { get; set; } = "";

    /// <summary>The medal of the place.</summary>
    public Sprite Sprite { get; set; } = null!;

    /// <summary>The medal on the farm's screen, where it is small; left out, the usual one.</summary>
    public Sprite? GameScreenSprite { get; set; }

    public Sprite SpriteOnFarm => GameScreenSprite ?? Sprite;

    /// <summary>Whether the window with the prizes names what this place wins.</summary>
    public bool ShouldShowRewardInInfo { get; set; } = true;

    /// <summary>The picture of the chest that is the prize.</summary>
    public Sprite MainRewardSprite { get; set; } = null!;

    /// <summary>The chest with the prize, as the player opens it.</summary>
    [Authored(Needed = true), ResourceLink(typeof(RewardChestUiController))] public ResourceAssetLink Chest { get; set; } = new();
}

/// <summary>A place of one race and what it wins.</summary>
public sealed class PlaceInfo(int index, PlaceViewInfo viewInfo, IReadOnlyList<CommonRewardEntity> prizes)
{
    /// <summary>The number of the place; 0 is the first.</summary>
    public int Index => index;

    public PlaceViewInfo ViewInfo => viewInfo;

    /// <summary>The prizes as they were written: whoever hands them over makes coins grow with the farm.</summary>
    public IReadOnlyList<CommonRewardEntity> Prizes => prizes;
}

/// <summary>What a place wins.</summary>
[Authored]
public sealed class PlaceRewardsInfo
{
    [Authored(Needed = true)] public List<CommonRewardEntity> Rewards { get; set; } = [];
}

/// <summary>Decides what can be won.</summary>
public abstract class PrizesSetupImpl
{
    /// <summary>The prizes for each place from the first one down; the last entry serves all further places.</summary>
    public abstract IReadOnlyList<PlaceRewardsInfo> Prizes(CompetitionConfigInfo race);
}

/// <summary>Gives everybody the same prizes.</summary>
public sealed class SpecificPrizesSetupImpl : PrizesSetupImpl
{
    [Authored(Needed = true)] private List<PlaceRewardsInfo> _specificPrizes = [];

    public override IReadOnlyList<PlaceRewardsInfo> Prizes(CompetitionConfigInfo race) => _specificPrizes;
}

/// <summary>The prizes of the player's league.</summary>
public sealed class LeaguePrizesSetupImpl : PrizesSetupImpl
{
    public override IReadOnlyList<PlaceRewardsInfo> Prizes(CompetitionConfigInfo race) =>
        RegularCompetitionManager.Instance.GetCurrentPrizes(race);
}
