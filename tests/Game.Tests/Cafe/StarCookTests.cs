using Farmstead.Cafe;
using Farmstead.Economy;
using Farmstead.Levels;
using Farmstead.Saving;
using Farmstead.Ui;

namespace Farmstead.Game.Tests.Cafe;

/// <summary>Somebody who helps out for a minute.</summary>
[Collection(RunningGame.Name)]
public sealed class StarCookTests
{
    private static SuperEmployeeDirector Star => Player.Level.SuperEmployeeDirector!;

    /// <summary>Who is there after each part of a story: a box, the star, or nobody.</summary>
    [Theory]
    [InlineData("give", "box")]
    [InlineData("give, open", "star")]
    [InlineData("give, wait 25", "star")]
    [InlineData("give, open, wait 55", "star")]
    [InlineData("give, open, wait 50, give, wait 50", "star")]
    [InlineData("give, wait 10, end, wait 30", "nobody")]
    [InlineData("give, open, wait 90", "nobody")]
    [InlineData("give, open, wait 90, give, open", "star")]
    [InlineData("give, open, work, end, give", "star")]
    [InlineData("give, open, work, end, give, wait 90", "nobody")]
    public void TheTimeCountsFromTheOpeningOfTheBox(string story, string there)
    {
        using var shopper = Player.Rich();
        shopper.Buy("milk");
        foreach (var staff in Player.Level.Employees) staff.BoxController.OpenAllBoxes();
        foreach (var step in story.Split(", "))
        {
            if (step == "give") MoneyGame.Reward("StarCook").CollectValue(60, MoneyGame.Change);
            if (step == "open") Box()!.ProcessInputClick();
            if (step == "work") shopper.Host.StepUntil(IsServing);
            if (step == "end") SuperEmployeeProfitService.Instance.DeactivateTime();
            if (step.StartsWith("wait", StringComparison.Ordinal)) shopper.Step(int.Parse(step.AsSpan(5), null));
        }
        Assert.Equal(there, Box() is not null ? "box" : Star.Character.Value is not null ? "star" : "nobody");
    }

    /// <summary>The player leaves before the present is opened: the game for a night, or the place for the next one.</summary>
    [Fact]
    public void AStarThatHasNotBegunIsNeverLost()
    {
        var game = new StartedGame(disk: new MemoryDisk());
        try
        {
            MoneyGame.Reward("StarCook").CollectValue(60, MoneyGame.Change);
            game.Host.Step(50);
            game = game.Pass(TimeSpan.FromHours(9), restarts: true);
            Assert.NotNull(Box());
            game.Host.Step(20);
            StovanicSave.Instance.GetData<MainLevelSaveData>()!.LevelSave = null;
            game.GoTo("meadow2");
            Assert.Equal((null, true), (Box(), Star.Character.Value is not null));
            // The star has nothing to work at yet.
            game.Host.Step(700);
            Assert.InRange(SuperEmployeeProfitService.Instance.TimeLeft.Value, 50, 60);
            Player.Level.StationsController.Stations[0].Upgrade(default);
            Player.Level.StationsController.Stations[0].BoxController.OpenAllBoxes();
            game.Host.Step(700);
            Assert.Null(Star.Character.Value);
        }
        finally
        {
            game.Dispose();
        }
    }

    /// <summary>
    /// In some places each table has a kitchen of its own, in another one guests help themselves: there neither the star nor the
    /// clock is seen.
    /// </summary>
    [Theory]
    [InlineData("meadow1evening", 3)]
    [InlineData("meadow4evening", 4)]
    [InlineData("shore3moon", 0)]
    public void TheTimeCountsOnlyWhereTheStarCanCook(string place, int stalls)
    {
        using var player = Player.At(place);
        foreach (var station in Player.Level.StationsController.Stations)
            if (station.State == StationState.Foundation) station.Upgrade(default);
        Assert.Equal(stalls, Star.BuildStationsCount);
        MoneyGame.Reward("StarCook").CollectValue(60, MoneyGame.Change);
        Box()?.ProcessInputClick();
        player.Step(30);
        Assert.Equal((stalls > 0, stalls > 0), (Star.Character.Value is not null, IsClockShown()));
        player.Step(60);
        Assert.Equal(stalls == 0, SuperEmployeeProfitService.Instance.IsActive.Value);

        static bool IsClockShown() => ScreensManager.Instance.GetExistedScreen("GameScreen")!.Object
            .GetBelow<SuperEmployeeTimeUiElement>().Exists(static clock => clock.Object.ActiveInHierarchy);
    }

    [Fact]
    public void WhoeverCooksWhenTheTimeEndsLeavesOnceAndEarnsNoMore()
    {
        using var shopper = Player.Rich();
        shopper.Buy("milk", 12);
        Player.Station("milk").BoxController.OpenAllBoxes();
        var income = Player.Level.CookZones[0].IncomeInSecond;
        var alone = income.Value;
        MoneyGame.Reward("StarCook").CollectValue(60, MoneyGame.Change);
        Box()!.ProcessInputClick();
        Assert.True(income.Value > alone);
        var left = 0;
        Star.Character.Value!.OnKilled += _ => left++;
        shopper.Host.StepUntil(static () => ((EmployeeImpl)Star.Character.Value!.Impl!).OrderData is not null);
        SuperEmployeeProfitService.Instance.DeactivateTime();
        shopper.Step(20);
        Assert.Equal((1, alone), (left, income.Value));
    }

    private static bool IsServing() => ((EmployeeImpl)Star.Character.Value!.Impl!).ServeExtension!.ServeCustomer is not null;

    private static ContentBox? Box() => Star.Object.Parent!.Find("star")!.Get<EmployeeContainer>()!.BoxController.Boxes.FirstOrDefault();
}
