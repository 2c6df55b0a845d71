/*
 * Builds the greeting for a level the player has come to, picks the popup that shows it, and may
 * add a gift of coins. The gift is drawn before the popup opens but collected only in the
 * callback, which also completes the wait handed to the caller.
 */
using Farmstead.Configs;
using Farmstead.Economy;
using Farmstead.Festival;
using Farmstead.Rewards;
using Farmstead.Services;
using Farmstead.Ui;

namespace Farmstead.Levels;

public sealed partial class LocationTransferManager
{
    private static readonly ResourceChangeInfo GiftInfo = new(LocationTransferKey, LocationTransferKey, "free");

    /// <summary>Greets the player in a new level, sometimes with a gift. Answers what ends when the greeting is over.</summary>
    public static WaitForComplete? ShowWelcome(Level level, LocationChangeType changeType)
    {
        if (changeType == LocationChangeType.None) return null;
        var wait = new WaitForComplete();
        var gift = ChooseGift(level);
        var info = new WelcomePopupShowInfo
        {
            Level = level,
            WelcomeSprite = level.LocalImpl?.Icon,
            Name = level.LocalImpl?.Name ?? "",
            CurrencyReward = gift,
            Callback = () =>
            {
                wait.Complete();
                gift?.Collect(GiftInfo);
            },
        };
        // Without a popup nothing would run the callback, so the caller gets null instead of a
        // wait that never ends.
        return ShowWelcome(info, changeType) is null ? null : wait;
    }

    private static WelcomePopupBase? ShowWelcome(WelcomePopupShowInfo info, LocationChangeType changeType)
    {
        var screens = ScreensManager.Instance;
        // A festival building takes precedence over the change type, so its popup replaces both
        // usual ones.
        if (info.Level.FestivalBuilding is { HasBuilding: true }) return screens.ShowPopup<BuildingWelcomePopup>(info);
        return changeType == LocationChangeType.NextLevel ? screens.ShowPopup<WelcomePopupLevel>(info) : screens.ShowPopup<WelcomePopupLocation>(info);
    }

    /// <summary>
    /// Null when the chance fails or no coin reward is configured; otherwise the amount is the
    /// level's StartCurrencyValue.
    /// </summary>
    private static CommonRewardEntity? ChooseGift(Level level)
    {
        if (!ProfitService.Instance.LevelStartCoins.ChanceCheck) return null;
        return GameConfigsProvider.Instance.GetConfig<AllRewardsContainer>()?.GetRewardGeneric<LevelCurrencyReward>() is { } coins
            ? new CommonRewardEntity(coins, level.StartCurrencyValue) : null;
    }
}
