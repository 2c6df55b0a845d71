using Farmstead.Cafe;
using Farmstead.Cards;
using Farmstead.Competitions;
using Farmstead.DailyRewards;
using Farmstead.Economy;
using Farmstead.LadderRewards;
using Farmstead.Levels;
using Farmstead.Money;
using Farmstead.Rewards;
using Farmstead.Ui;

namespace Farmstead.Features.Tests.Start;

/// <summary>Whoever comes back presses "Collect" and then "Take it all", and does nothing else.</summary>
[Collection(RunningGame.Name)]
public sealed class MorningGiftTests : IDisposable
{
    private StartedGame _game = new(disk: new MemoryDisk());

    private static MorningGiftPopup? Morning =>
        ScreensManager.Instance.IsPopupShowed<MorningGiftPopup>() ? ScreensManager.Instance.GetScreen<MorningGiftPopup>() : null;

    private static IEnumerable<string> Gifts => Morning?.Gifts.Select(static waiting => waiting.Gift.GetType().Name.Replace("MorningGift", "")) ?? [];

    private static double Gems => PremiumMoneyHandler.Instance.Balance;

    public void Dispose() => _game.Dispose();

    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void OnePressTakesAllThatIsFreeAndEachFeatureGoesOn(bool restarts)
    {
        Doors.OpenAll();
        GoTo(6);
        _game = _game.Pass(TimeSpan.FromHours(10), restarts);
        Welcome();
        Assert.Equal(["Calendar", "Shop", "Season", "Village", "Ladder", "Food"], Gifts);
        var (gems, shown) = (Gems, Morning!.Gifts.SelectMany(static waiting => waiting.Rewards).ToList());
        var chests = ChestsHandler.Instance.SaveData.Purchased.Count;
        Press(Morning, "take");
        // What is read is what is given, and at once.
        Assert.Equal(gems + shown.Where(static thing => thing.Reward.RewardType == RewardTypes.Premium).Sum(static thing => thing.Value), Gems);
        Assert.Equal(chests + shown.Count(static thing => thing.Reward is LocalChestReward), ChestsHandler.Instance.SaveData.Purchased.Count);
        Assert.False(DailyRewardsManager.Instance.MainController.HasNotification);
        Assert.Equal(2, LadderRewardsManager.Instance.Entity.Value!.SaveData.AvailableRewardIndex);
        Assert.False(FeedableCurrencyManager.Instance.HasNotificator.Value);
        Assert.DoesNotContain(LevelBattlePass.Instance.Pass.UncollectedRewards, static gift => !gift.Reward.ActsAtOnce);
        Assert.False(DailyMissionsManager.Instance.IsNotification.Value);

        // It goes by itself, and nothing comes twice.
        gems = Gems;
        _game.Host.Step(40);
        Assert.Null(Morning);
        _game.LeaveFor("00:20");
        Welcome();
        Assert.Equal((null, gems), (Morning, Gems));
    }

    [Fact]
    public void WhatALessonHasStillToGiveIsLeftToIt()
    {
        Doors.OpenAll();
        GoTo(6);
        foreach (var lesson in new[] { "FirstDay", "FirstLadder" })
            CommonTutorialManager.Instance.SetTutorialAvailable(Content.Load<CommonTutorialConfig>($"Tutorials/Steps/{lesson}")!, true);
        _game.LeaveFor("10:00");
        Welcome();
        Assert.Equal(["Shop", "Season", "Village", "Food"], Gifts);
    }

    /// <summary>Whoever finds nothing else sees the podium.</summary>
    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void TheEndOfARaceIsALineAmongOthersOrHasItsOwnWindow(bool isAmongOthers)
    {
        GoTo(0);
        Doors.Open("Race");
        if (isAmongOthers) Doors.Open("Shop", "Calendar");
        var race = RegularCompetitionManager.Instance;
        race.SaveData.CanShowTutorial = false;
        race.Entity.Value!.GoNextStage();
        ScreensManager.Instance.CloseAllPopupsForce();
        _game.Host.Step(11);
        _game = _game.Pass(TimeSpan.FromDays(10), restarts: true);
        race = RegularCompetitionManager.Instance;
        Welcome();
        _game.Host.Step(20);
        Assert.Equal(isAmongOthers, Gifts.Contains("Race"));
        Assert.Equal(!isAmongOthers, ScreensManager.Instance.GetExistedScreen("RaceResult") is { IsActive: true });
        if (!isAmongOthers) return;
        Press(Morning!, "take");
        _game.Host.Step(40);
        Assert.False(race.Entity.Value!.State is ShowResultState);
        Assert.NotEqual(true, ScreensManager.Instance.GetExistedScreen("RaceResult")?.IsActive);
    }

    /// <summary>Where something can be earned.</summary>
    private void GoTo(int number)
    {
        LevelsManager.Instance.MainProvider.Save.CompletedLevelsCount.Value = number;
        _game.GoTo(number);
        LevelsManager.Instance.GetCurrentLevel<Level>()!.StationsController.Stations[0].Upgrade(default);
        _game.Host.Step(10);
        ScreensManager.Instance.CloseAllPopups();
        _game.Host.Step(10);
    }

    private void Welcome()
    {
        _game.Host.Step(10);
        if (ScreensManager.Instance.IsPopupShowed<OfflineRewardPopup>()) Press(ScreensManager.Instance.GetScreen<OfflineRewardPopup>()!, "collect");
        _game.Host.Step(40);
    }

    private void Press(PopupBase popup, string button)
    {
        new Hand(_game.Host, bringsEvents: false).Click(popup.Object.Find(button)!);
        _game.Host.Step();
    }
}
