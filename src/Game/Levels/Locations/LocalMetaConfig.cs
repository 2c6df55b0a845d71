using Farmstead.Core;
using Farmstead.Offers;
using Farmstead.Rewards;

namespace Farmstead.Levels;

/// <summary>
/// Settings for what comes between the levels, such as news for a player who comes back and offers after an advert.
/// </summary>
public sealed class LocalMetaConfig : ConfigAsset
{
    /// <summary>What the player may be shown on coming back to the level from elsewhere.</summary>
    [Authored] public SequentialExecutorContainer? DefaultIdleSequential { get; private set; }

    /// <summary>
    /// Offers that may follow a break with an advert where a window names no offers of its own. Left out, none do.
    /// </summary>
    [Authored] public OffersPopupSequentialExecutorImpl? NoAdsOfferSequence { get; private set; }

    /// <summary>Conditions that must all hold before the game rates how a level earns.</summary>
    [Authored] public List<CommonConditionBase> ProfitRatingMainConditions { get; private set; } = [];

    /// <summary>The tutorials that teach what is new in a level.</summary>
    [Authored] public CommonTutorialController? LevelTutorials { get; private set; }

    /// <summary>The popup in which packs of cards are opened.</summary>
    [Authored, ResourceLink(typeof(ChestTovraRewardPopup))] public ResourceAssetLink PacksPopupAsset { get; private set; } = new();

    /// <summary>The chest that packs of cards are taken out of.</summary>
    [Authored, ResourceLink(typeof(RewardChestUiController))] public ResourceAssetLink PacksChestAsset { get; private set; } = new();

    /// <summary>The most packs of cards that are shown at once; the player gets what is in the others all the same.</summary>
    [Authored] public int MaxPackSize { get; private set; } = 10;

    /// <summary>
    /// Lets the queue show the player what is due by default, when a screen or popup has led back to the level.
    /// </summary>
    public void ShowDefaultSequence()
    {
        if (DefaultIdleSequential?.Sequential is { } sequence) LocalGameManager.Instance.GameSequential.Add(sequence);
    }
}
