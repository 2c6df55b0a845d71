using Farmstead.Economy;
using Farmstead.Levels;
using Farmstead.Money;
using Farmstead.Rewards;
using Farmstead.Services;
using Farmstead.Ui;

namespace Farmstead.Tests;

/// <summary>The real game in the hand of a player who has finished a level and wants to go on.</summary>
internal sealed class Journey : IDisposable
{
    private readonly StartedGame _game = new();
    private readonly Hand _hand;

    /// <param name="levelIndex">The level of the first location where it begins; -1 is the last one.</param>
    public Journey(int levelIndex = 0)
    {
        _hand = new Hand(_game.Host, bringsEvents: false);
        Step(3);
        if (levelIndex != 0) GoTo(levelIndex);
    }

    public TestHost Host => _game.Host;

    public static Level? Level => LevelsManager.Instance.GetCurrentLevel<Level>();

    /// <summary>Nothing holds the player up.</summary>
    public static bool IsFree =>
        (Clock.Scale, ScreensManager.Instance.IsUiBlocked, ScreensManager.Instance.NestingIndex.Value) == (1, false, 0);

    public void Dispose() => _game.Dispose();

    public void GoTo(int levelIndex)
    {
        var provider = LevelsManager.Instance.Provider;
        provider.Save.CurrentLocationLevelIndex = levelIndex < 0 ? provider.CurrentLocationInfo!.LevelInfos.Count + levelIndex : levelIndex;
        var creation = LocalGameManager.Instance.CreateMainLevel(StartLevelType.ReturnInCommon);
        Step(3);
        creation.GetAwaiter().GetResult();
    }

    /// <summary>Comes to a level in which there is something to learn, and presses where the hand points.</summary>
    public void Learn(string tutorial, int levelIndex, int steps)
    {
        CommonTutorialManager.Instance.SetTutorialAvailable(Content.Load<CommonTutorialConfig>($"Tutorials/Steps/{tutorial}")!, true);
        GoTo(levelIndex);
        // Before anything is sold, nobody is led away from the stalls.
        if (steps > 0) Sell();
        Step(8);
        ScreensManager.Instance.CloseAllPopups();
        for (; steps > 0; steps--)
        {
            // Features open one after another.
            for (var i = 0; i < 30 && (i == 0 || Newcomer.Hint is null); i++) Step(1);
            _hand.Click(Newcomer.Hint!.Value);
        }
        Step(1);
    }

    /// <summary>The first stall opens, and the player has seen the congratulations.</summary>
    public void Sell()
    {
        var stall = Level!.StationsController.Stations[0];
        stall.Upgrade(default);
        Step(1);
        stall.BoxController.OpenAllBoxes();
        // Lessons wait no longer for the stall.
        Level.SaveData.StationsSaveData.FirstBuild = CommonDateManager.Instance.Now.AddHours(-1);
        Step(1);
        ScreensManager.Instance.CloseAllPopups();
        Step(1);
    }

    public void LeaveFor(string time) => _game.LeaveFor(time);

    /// <summary>Takes what the last level has promised as soon as it is offered.</summary>
    public void Step(double seconds)
    {
        for (var i = Math.Round(seconds * 20); i > 0; i--)
        {
            Host.Step(1, 0.05);
            if (!ScreensManager.Instance.IsPopupShowed<ListTovraRewardPopup>()) continue;
            Host.Step(10, 0.05);
            _hand.Click(ScreensManager.Instance.GetScreen<ListTovraRewardPopup>()!.Object.Find("collect")!);
        }
    }

    /// <summary>All that the level asks for is done, the player has seen all congratulations, and the way can be paid.</summary>
    public void FinishLevel()
    {
        // Nobody can set out before the first stall is open.
        if (!Level!.HasAnyStation.Value) Sell();
        foreach (var station in Level.StationsController.Stations)
            while (!station.IsMax.Value) station.Upgrade(default);
        LevelCurrencyHandler.Instance.AddResource(Level.GoNextLocationPrice.Value, ResourceChangeInfo.EmptyCollect);
        // Congratulations come after the feast.
        do Step(1);
        while (LocalGameManager.Instance.GameSequential.IsShowOn.Result && !ScreensManager.Instance.IsScreenCovered);
        for (; ScreensManager.Instance.IsPopupShowed<SuccessOpenPopup>(); Step(1)) ScreensManager.Instance.CloseAllPopups();
    }

    /// <summary>Presses what is called so on the screen or a popup.</summary>
    public void Press(string screen, string name)
    {
        _hand.Click(ScreensManager.Instance.GetExistedScreen(screen)!.Object.Find(name)!);
        Step(0.5);
    }

    public void Pay()
    {
        Press("GameScreen", "map");
        Press(nameof(TransferToLevelPopup), "pay");
    }
}
