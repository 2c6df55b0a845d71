using System.Runtime.CompilerServices;
using Farmstead.App;
using Farmstead.Core;
using Farmstead.Economy;
using Farmstead.Levels;
using Farmstead.Ui;
using Stovanic.Save;

namespace Farmstead.Game.Tests.Levels;

[Collection(RunningGame.Name)]
public sealed class TravelTests
{
    private const int LastMeadow = 3;

    [Theory]
    [InlineData(0, "meadow2", typeof(GoNextLevelMapPopup), typeof(WelcomePopupLevel))]
    [InlineData(1, "meadow3", typeof(LoadingPopup), typeof(WelcomePopupLevel), false)]
    [InlineData(LastMeadow, "shore1", typeof(LoadingPopup), typeof(WelcomePopupLocation))]
    public void WhoPaysTravelsArrivesAndIsWelcomed(int from, string to, Type onTheWay, Type welcome, bool hasMap = true)
    {
        using var journey = new Journey(from);
        if (!hasMap) Journey.Level!.LocationInfo!.LocationImpl = null;
        journey.FinishLevel();
        var gems = PremiumMoneyHandler.Instance.Balance;
        journey.Pay();
        journey.Step(1);
        Assert.True(ScreensManager.Instance.IsPopupShowed(onTheWay));
        Assert.Equal(0, Clock.Scale);

        journey.Step(6);
        Assert.Equal(to, Journey.Level!.Name);
        Assert.True(ScreensManager.Instance.IsPopupShowed(welcome));
        Assert.True(PremiumMoneyHandler.Instance.Balance > gems);
        Assert.False(Journey.Level.LaunchController.IsComplete);
        journey.Press(welcome.Name, "go");
        Assert.True(Journey.Level.LaunchController.IsComplete);
        Assert.True(Journey.IsFree);
    }

    [Theory]
    [InlineData(0, false)]
    [InlineData(LastMeadow, true)]
    public void ALevelThatCannotBeMadeCanBeTriedAgain(int from, bool isHalfMade)
    {
        using var journey = new Journey(from);
        journey.FinishLevel();
        var next = LocationTransferManager.GetTransferInfo().NextLevelInfo;
        var link = next.LevelPrefabAsset;
        var levels = LevelsManager.Instance.Provider.CurrentLevelListener;
        if (isHalfMade) levels.OnValueChangedEvent += Fail;
        else next.LevelPrefabAsset = new ResourceAssetLink();
        journey.Pay();
        journey.Step(7);
        Assert.NotEmpty(journey.Host.TakeErrors());
        Assert.Empty(journey.Host.Host.Scenes.FindAll<Level>());
        Assert.True(ScreensManager.Instance.IsPopupShowed<TransferFailedPopup>());
        Assert.Equal((1, false), (Clock.Scale, ScreensManager.Instance.IsUiBlocked));

        levels.OnValueChangedEvent -= Fail;
        next.LevelPrefabAsset = link;
        journey.Press(nameof(TransferFailedPopup), "yes");
        journey.Step(3);
        Assert.Equal(next.Name, Journey.Level!.Name);
        Assert.True(ScreensManager.Instance.IsPopupShowed<WelcomePopupBase>());

        static void Fail(CommonLevel? level)
        {
            if (level is not null) throw new InvalidOperationException("Half a level");
        }
    }

    /// <summary>Windows, flying money, deliveries and people: all of it goes with the level.</summary>
    [Fact]
    public void NothingKeepsALevelThatWasLeft()
    {
        using var journey = new Journey();
        for (var i = 0; i < 3; i++)
        {
            var left = LeaveInTheMiddle(journey);
            journey.Step(8);
            ScreensManager.Instance.CloseAllPopups();
            journey.Step(2);
            Assert.True(Journey.IsFree);
            GC.Collect();
            GC.WaitForPendingFinalizers();
            GC.Collect();
            Assert.False(left.IsAlive);
        }
    }

    [Fact]
    public void NoSaveKnowsHalfOfAMove()
    {
        using var journey = new Journey();
        journey.FinishLevel();
        var saved = new List<(int Level, LocationChangeState Due)>();
        StovanicSave.Instance.OnStartSavingEvent += () => saved.Add((
            LevelsManager.Instance.Provider.Save.CurrentLocationLevelIndex,
            StovanicSave.Instance.GetData<MainLevelSaveData>()!.LevelSave!.Manager.ChangeState));
        LocationTransferManager.Instance.TransferStart();
        Assert.Equal([(1, LocationChangeState.All)], saved);
    }

    [MethodImpl(MethodImplOptions.NoInlining)]
    private static WeakReference LeaveInTheMiddle(Journey journey)
    {
        var level = Journey.Level!;
        journey.FinishLevel();
        foreach (var box in level.Object.GetBelow<ContentBox>().Take(2)) box.ProcessInputClick();
        journey.Step(4);
        level.StationsController.Stations[0].ProcessInputClick();
        ScreensManager.Instance.ShowPopup<CommonSettingsPopup>();
        LocationTransferManager.Instance.TransferStart();
        return new WeakReference(level);
    }
}
