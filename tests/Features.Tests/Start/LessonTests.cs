using Farmstead.Cards;
using Farmstead.DailyRewards;
using Farmstead.LadderRewards;
using Farmstead.Levels;
using Farmstead.Money;
using Farmstead.Offers;
using Farmstead.Perks;
using Farmstead.Rewards;
using Farmstead.Services;
using Farmstead.Skins;
using Farmstead.Ui;

namespace Farmstead.Features.Tests.Start;

/// <summary>All lessons that darken the screen, whatever they are about.</summary>
[Collection(RunningGame.Name)]
public sealed class LessonTests
{
    private static CommonTutorialManager Manager => CommonTutorialManager.Instance;

    /// <summary>None begins before the new place has a stall, each points at something, and whoever does not want it gets out.</summary>
    [Fact]
    public void NoLessonHoldsAnybodyWhoLeaves()
    {
        using var journey = Arrive();
        var lessons = Journey.Level!.LocalProvider!.TutorialController!.Exts.Select(static ext => ext.Tutorial)
            .Where(static lesson => lesson is { IsOpening: false, Type: CommonTutorialType.Default }).ToList();
        foreach (var lesson in lessons) Manager.SetTutorialAvailable(lesson, true);
        Renew(journey);
        journey.Step(20);
        Assert.Null(Newcomer.Hint);
        foreach (var lesson in lessons) Manager.SetTutorialAvailable(lesson, false);
        journey.Sell();
        var faults = new List<string>();
        foreach (var lesson in lessons)
        {
            Teach(journey, lesson);
            PressBack(journey);
            if (Manager.IsTutorialInProgress.Value) faults.Add($"{lesson.Key} cannot be put aside.");
            Teach(journey, lesson);
            if (Newcomer.Hint is null) faults.Add($"{lesson.Key} points at nothing.");
            for (var i = 0; i < 6 && Manager.IsTutorialInProgress.Value; i++) LookAndLeave(journey);
            if (Manager.IsTutorialInProgress.Value) faults.Add($"{lesson.Key} does not end.");
            Manager.CompleteTutorial(lesson, shouldHide: true);
        }
        Assert.True(lessons.Count >= 13 && faults.Count == 0, string.Join("\n", faults));
    }

    /// <summary>Whoever has found something alone is not led there again.</summary>
    [Fact]
    public void NothingIsTaughtThatThePlayerHasDone()
    {
        using var journey = Arrive();
        Content.Load<RewardSO>("Barn/Packs/FirstGoat")!.Collect(ResourceChangeInfo.EmptyCollect);
        var uses = new Dictionary<string, Action>
        {
            ["FirstClothes"] = static () => ScreensManager.Instance.ShowScreen<InventoryScreen>(),
            ["FirstDay"] = static () => ScreensManager.Instance.ShowPopup<DailyRewardPopup>(),
            ["FirstSeason"] = static () => ScreensManager.Instance.ShowPopup<BattlePassPopup>(),
            ["FirstLadder"] = static () => ScreensManager.Instance.ShowPopup<LadderRewardsPopup>(),
            ["FirstTalent"] = static () => ScreensManager.Instance.ShowPopup<PerksPopup>(),
            ["FirstCards"] = static () => ScreensManager.Instance.ShowPopup<BarnPopup>(),
            ["FirstShop"] = () =>
            {
                var shop = ScreensManager.Instance.ShowPopup<ShopScreen>()!;
                shop.Sections.SelectSection(shop.DefaultSection.Index, isAnimate: false);
                journey.Step(1);
                new Hand(journey.Host, bringsEvents: false).Click(shop.DefaultSection.Exchange.SpendButton.CurrentState!.Object);
            },
        };
        var lessons = uses.Keys.ToDictionary(static name => Content.Load<CommonTutorialConfig>($"Tutorials/Steps/{name}")!);
        // Another lesson has just been: there is time to look around.
        var other = Content.Load<CommonTutorialConfig>("Tutorials/Steps/FirstRace")!;
        foreach (var lesson in lessons.Keys.Append(other)) Manager.SetTutorialAvailable(lesson, true);
        Manager.TryShowTutorial(other);
        journey.Step(1);
        Manager.CompleteTutorial(other, shouldHide: true);
        Renew(journey);
        journey.Sell();
        foreach (var use in uses.Values)
        {
            use();
            journey.Step(1);
            Back(journey);
        }
        Assert.Equal([], lessons.Where(static lesson => Manager.GetTutorialAvailable(lesson.Key)).Select(static lesson => lesson.Value));
    }

    private static Journey Arrive()
    {
        var journey = new Journey();
        LevelsManager.Instance.Provider.Save.CompletedLevelsCount.Value = 6;
        Doors.OpenAll();
        Content.Load<RewardSO>("Clothes/Pieces/Dungarees")!.Collect(ResourceChangeInfo.EmptyCollect);
        new CommonRewardEntity(ChestsHandler.Instance.Container.FreeRewardsList.Rewards[0]).Collect(ResourceChangeInfo.EmptyCollect);
        return journey;
    }

    private static void Teach(Journey journey, CommonTutorialConfig lesson)
    {
        Manager.SetTutorialAvailable(lesson, true);
        Renew(journey);
        if (!Manager.IsCurrent(lesson)) CommonDateManager.Instance.AddDebugTime(TimeSpan.FromHours(2));
        for (var i = 0; i < 20 && !Manager.IsCurrent(lesson); i++) journey.Step(1);
    }

    private static void Renew(Journey journey)
    {
        journey.GoTo(levelIndex: 2);
        journey.Step(8);
        ScreensManager.Instance.CloseAllPopups();
        journey.Step(1);
    }

    private static void LookAndLeave(Journey journey)
    {
        if (Newcomer.Hint is { } hint) new Hand(journey.Host, bringsEvents: false).Click(hint);
        journey.Step(3);
        Back(journey);
    }

    private static void Back(Journey journey)
    {
        for (var i = 0; i < 4 && !IsAtFarm; i++) PressBack(journey);
    }

    private static void PressBack(Journey journey)
    {
        Input.Press(Key.Back, true);
        journey.Step(0.1);
        Input.Press(Key.Back, false);
        journey.Step(1);
    }

    private static bool IsAtFarm => ScreensManager.Instance.AllVisualsIEnumeratorFromTop().First(static visual => visual is not CommonTutorialMaskPopup) is LevelScreen;
}
