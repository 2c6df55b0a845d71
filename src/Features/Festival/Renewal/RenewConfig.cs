using Farmstead.Core;
using Farmstead.Money;
using Farmstead.Rewards;

namespace Farmstead.Festival;

/// <summary>The offers to make festivals longer that are about to end.</summary>
public sealed class RenewConfig : ConfigAsset, ISelfChecking
{
    [Authored, Guid] public string Id { get; private set; } = "";

    /// <summary>The least time that must be left of a festival when the offer to make it longer comes.</summary>
    [Authored] public TimeInfo MinLeftTimeToShow { get; private set; }

    /// <summary>The most time that may be left of a festival when the offer to make it longer comes.</summary>
    [Authored(Needed = true)] public TimeInfo MaxLeftTimeToShow { get; private set; }

    /// <summary>The least time from one offer to make festivals longer to the next.</summary>
    [Authored] public TimeInfo ShowDelay { get; private set; }

    /// <summary>The time after a start of the game in which no festival is offered.</summary>
    [Authored] public TimeInfo StartupShowDelay { get; private set; }

    [Authored(Needed = true)] public List<RenewPurchaseConfig> Purchases { get; private set; } = [];

    [Authored, ResourceLink(typeof(RenewPopup))] public ResourceAssetLink RenewPopup { get; private set; } = new();

    public IEnumerable<string> FindMistakes()
    {
        if (MinLeftTimeToShow.Time >= MaxLeftTimeToShow.Time)
            yield return "\"minLeftTimeToShow\" is less than \"maxLeftTimeToShow\": else the offer never comes.";
    }
}

/// <summary>One way to make festivals longer.</summary>
[Authored]
public sealed class RenewPurchaseConfig
{
    public RewardsListCreator RewardsCreator { get; set; } = new();

    /// <summary>How much longer the festivals last after this purchase, and what the player does for it.</summary>
    public MultiStateRewardInfo RewardsMultiState { get; set; } = new();

    public RenewPurchaseView ViewPrefab { get; set; } = null!;

    public List<RenewPurchaseConfigExt> Exts { get; set; } = [];
}

/// <summary>A part of the settings that only some ways have, such as a changing price.</summary>
public abstract class RenewPurchaseConfigExt;

/// <summary>A way that has a part in the running game.</summary>
public interface ICreatableRenewPurchaseConfigExt
{
    RenewPurchaseEntityExt CreateEntityExt { get; }
}

public sealed class RenewSaveData
{
    public DateTime LastOfferDate { get; set; }
}
