/*
 * Checks the stations of a level as one group: prices, income, progress and what a save brings
 * back. Begin writes station levels into the save and has the level created anew from it, so each
 * test sees what loading makes of them. That replaces the level and its stations, which is why the
 * properties look them up at each use and why values to compare are read before Begin.
 */
using Farmstead.Economy;
using Farmstead.Levels;
using Farmstead.Saving;
using Farmstead.Ui;

namespace Farmstead.Game.Tests.Economy;

/// <summary>The first three stations of the first level together, whatever else is built there.</summary>
[Collection(RunningGame.Name)]
public sealed class LevelStationsTests : IDisposable
{
    private readonly StartedGame _game = new(static () =>
    {
        // The stations after the third are switched off in the loaded content, so that counts and
        // sums here do not depend on them.
        foreach (var other in Content.Load<SceneObject>("Levels/Meadow1")!.Find("stations")!.Children.Skip(3)) other.Active = false;
    });

    private static LevelStationsController Stations => Player.Level.StationsController;

    private static StationContainer Milk => Stations.GetStation("milk")!;

    public void Dispose() => _game.Dispose();

    [Fact]
    public void TheCheapestIsAGiftAndAllAreAsThePlayerLeftThem()
    {
        Assert.Equal([true, false, false], Stations.Stations.Select(station => station.BuildPrice == 0));
        Begin(milk: 5, eggs: 0);

        // Two grades were reached, and each counts once. Nothing arrives in a box that was opened before.
        Assert.Equal((StationState.Default, 2f, 2, 0), (Milk.State, Milk.IncomeMultiplier.Value, Milk.EntitiesCount, Milk.BoxController.Count));
        // Corn was left at -1 and is not built, while eggs at level 0 are: two built, three below
        // their best, and 5 + 0 levels.
        Assert.Equal((2, 3, 5), (Stations.BuiltCount, Stations.NotMaxCount.Value, Stations.CurrentStationsLevel.Value));
        // Loading a second time must not multiply the income by the grades again.
        Begin(milk: 5, eggs: 0);
        Assert.Equal(2, Milk.IncomeMultiplier.Value);
    }

    [Fact]
    public void TheirIncomeCountsLessAndLess()
    {
        Assert.Equal((20, 20), (ProfitService.Instance.CurrentIncome.Value, ProfitService.Instance.ComplexIncome.Value));
        Begin(milk: 0, eggs: 0, corn: 0);
        // The expected 30 is the smallest reward whole, the next by half and the largest by a
        // third: 10 + 20 / 2 + 30 / 3. The correction is the rounding error of that third, times
        // 30.
        foreach (var (station, income) in Stations.Stations.Zip([30.0, 10, 20])) station.Reward.Value = income;
        // A third is only a float.
        Assert.Equal(30 + 30 * ((double)(1f / 3) - 1.0 / 3), ProfitService.Instance.CurrentIncome.Value, 1e-12);
        // Here each station counts in full, with its reward divided by its duration of 2.5, 3 or
        // 3.5 seconds.
        Assert.Equal(60 * (30 / 2.5 + 10 / 3.0 + 20 / 3.5), Stations.IncomeInMinute, 1e-4);
    }

    [Fact]
    public void TheLevelIsCompleteWhenAllAreAtTheirBest()
    {
        Begin(milk: 12, eggs: 24);
        var level = Player.Level;
        // Three stations with 24 levels each make 72. Corn is not built and adds nothing, so 12 +
        // 24 is half.
        Assert.Equal(36 / 72f, level.Progress, 1e-5f);
        _game.Host.Step(20);
        Assert.Equal(0.5f, ScreensManager.Instance.GetExistedScreen("GameScreen")!.Object.Find("level")!.Find("fill")!.Get<Image>()!.Amount, 1e-5f);
        Assert.Equal(2, Stations.NotMaxCount.Value);
        // Milk had more levels once.
        Begin(milk: 30, eggs: 24, corn: 24);
        // The saved 30 has to count as 24; otherwise the progress would be 78 / 72.
        Assert.Equal((1, 0), (Player.Level.Progress, Stations.NotMaxCount.Value));
    }

    [Fact]
    public void RaisingThemCostsTwiceAsMuchWhenThePlayerComesAgain()
    {
        var first = Milk.PriceInfo;
        LevelsManager.Instance.MainProvider.SaveLevelProgress(Player.Level.Name, CommonLevelSaveInfo.Empty with { IsCompleted = true });
        Begin();
        // Prices are made when the level is, so the new one only shows after Begin. Nothing but
        // the initial cost may differ.
        Assert.Equal(first with { InitialCost = 2 * first.InitialCost }, Milk.PriceInfo);
    }

    [Fact]
    public void WithoutOneThatIsNotActiveTheOthersKeepTheirPricesAndLevels()
    {
        var price = Stations.GetStation("corn")!.BuildPrice;
        Content.Load<SceneObject>("Levels/Meadow1")!.Find("eggs")!.Active = false;
        Begin();
        Assert.Equal((2, price), (Stations.Stations.Count, Stations.GetStation("corn")!.BuildPrice));
        // The save keeps a place for the eggs, so corn still reads the third entry: its level is 4
        // and not 3.
        Begin(milk: 5, eggs: 3, corn: 4);
        _game.Step(30);
        Assert.Equal([5, 4], Stations.Stations.Select(station => station.CurrentLevel.Value));
    }

    /// <summary>Begins the level again with stations at these levels.</summary>
    private void Begin(int milk = -1, int eggs = -1, int corn = -1)
    {
        // The index is the station's place in the save; -1 stands for a station that is not built,
        // 0 for one that is built but not raised.
        var save = StovanicSave.Instance.GetData<MainLevelSaveData>()!.LevelSave!.StationsSaveData.Stations;
        foreach (var (level, index) in new[] { milk, eggs, corn }.Select((l, i) => (l, i))) save[index].StationLevel = level;
        _game.Host.Wait(LocalGameManager.Instance.CreateMainLevel(StartLevelType.ReturnInCommon));
    }
}
