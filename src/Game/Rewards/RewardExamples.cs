using Farmstead.DebugMenu;
using Farmstead.Offers;
using Farmstead.Ui;

namespace Farmstead.Rewards;

public sealed class RewardExamples : WindowExamples
{
    protected override PopupShowInfo? Find(CanvasVisualBase window) => window switch
    {
        ListTovraRewardPopup => new ListTovraRewardPopupShowInfo { Rewards = Gifts },
        ChestTovraRewardPopup => new ChestTovraRewardPopupShowInfo { Rewards = Gifts, ChestPrefab = Chest<ChestConfigImpl>().UiChestPrefab },
        CountRarityChestInfoPopup => new CountRarityChestInfoPopupShowInfo { Chest = Chest<CountRarityChestConfigImpl>() },
        ChestInfoPopupBase => new ChestInfoPopupShowInfo { Chest = Chest<RandomRarityChestConfigImpl>() },
        SpecialChestInfoPopup => new SpecialChestInfoPopupShowInfo { ChestEntityExt = ShopManager.Instance.SpecialChest! },
        MorningGiftPopup => WaitingGifts.Find() is { } gifts ? new MorningGiftPopupShowInfo { Gifts = gifts } : null,
        _ => null,
    };

    private static LocalChestReward Chest<T>() where T : ChestConfigImpl =>
        ChestsHandler.Instance.Container.AllChests.First(static chest => chest.Impl is T);
}
