/*
 * Opens a fixed list of windows in each language and fails if a visible text does not fit. One
 * player goes through it all: for each language a day is added, then each window is opened,
 * searched and closed before the next. Texts that are cut are gathered rather than asserted on the
 * spot, so a single run names them all.
 */
using Farmstead.Cards;
using Farmstead.Competitions;
using Farmstead.DailyRewards;
using Farmstead.Festival;
using Farmstead.LadderRewards;
using Farmstead.Levels;
using Farmstead.Perks;
using Farmstead.Rewards;
using Farmstead.Services;
using Farmstead.Skins;
using Farmstead.Ui;

namespace Farmstead.Game.Tests;

/// <summary>Translators write words that are longer than those the windows were drawn with.</summary>
[Collection(RunningGame.Name)]
public sealed class WordsTests
{
    /// <summary>
    /// The managers are looked up when an entry is called, not when the list is built; by then the
    /// player's game is running.
    /// </summary>
    private static readonly Action[] Windows =
    [
        static () => LocalGameManager.Instance.ShowGameScreen(),
        static () => LocalGameManager.Instance.ShowShop(),
        static () => LocalGameManager.Instance.ShowBoosters(),
        static () => LocationTransferManager.OpenWindow(),
        static () => BarnCardsManager.Instance.ShowPopup(),
        static () => BarnCardsManager.Instance.ShowTotalProfitPopup(),
        static () => DailyRewardsManager.Instance.ShowPopup(),
        static () => FestivalManager.Instance.ShowPopup(),
        static () => FestivalManager.Instance.ShowHowToPlay(),
        static () => LadderRewardsManager.Instance.ShopPopup(),
        static () => MissionsMarathonManager.Instance.ShowPopup(),
        static () => MorningGiftPopup.TryShow(),
        static () => PerksManager.Instance.ShowPopup(),
        static () => RegularCompetitionManager.Instance.Entity.Value!.TryShowCurrentPopup(),
        static () => ScreensManager.Instance.ShowPopup<BattlePassPopup>(),
        static () => ScreensManager.Instance.ShowPopup<InventoryKitsPopup>(),
        static () => LocalGameManager.Instance.ShowInventory(),
    ];

    [Fact]
    public void InEveryLanguageAllOfThemFindRoom()
    {
        using var player = Player.At("shore4");
        // A set, so that words cut in several windows are named once per language.
        HashSet<string> cut = [];
        foreach (var language in Texts.Languages)
        {
            Texts.Language = language;
            // Closing the window of the morning's gifts has taken them: the next ones come with the next day.
            CommonDateManager.Instance.AddDebugTime(TimeSpan.FromDays(1));
            foreach (var open in Windows)
            {
                // An entry that shows nothing fails here; otherwise it would pass with no text to
                // measure.
                Assert.Raises(
                    static handler => ScreensManager.Instance.OnAnyShowHide += handler,
                    static handler => ScreensManager.Instance.OnAnyShowHide -= handler,
                    open);
                player.Step(1);
                foreach (var text in ScreensManager.Instance.Object.GetBelow<Text>())
                    if (text.Object.ActiveInHierarchy && !text.IsWhole) cut.Add($"{language}: {text.Words}");
                // Left open, the window would be searched again along with the next one.
                ScreensManager.Instance.CloseAllPopups();
                player.Step(0.5);
            }
        }
        Assert.Empty(cut);
    }
}
