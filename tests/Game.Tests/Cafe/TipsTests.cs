using Farmstead.Cafe;
using Farmstead.Economy;
using Farmstead.Money;
using Farmstead.Rewards;
using Farmstead.Ui;

namespace Farmstead.Game.Tests.Cafe;

/// <summary>Tips on the counter, taken by a player who presses them.</summary>
[Collection(RunningGame.Name)]
public sealed class TipsTests : IDisposable
{
    private readonly OpenCafe _cafe = new(stations: 0, levelChanges: """
        "level.questsController.infos": [ { "id": "tips", "questConfig": "@Quests/Tips", "target": 9 } ]
        """);
    private readonly Hand _hand;
    private readonly TipsPoint _point;

    public TipsTests()
    {
        _hand = _cafe.Hand;
        _point = _cafe.Level.Object.GetBelow<CustomerCounter>()[0].PointsIEnumerable.First().TipsPoint!;
        LevelCurrencyHandler.Instance.SetResource(0, MoneyGame.Change);
    }

    private static (double Coins, double Gems) Purse => (LevelCurrencyHandler.Instance.Balance, PremiumMoneyHandler.Instance.Balance);

    private Vector2 Place => Hand.PointOf(_point.Transform.Position + new Vector3(0, 0.3f, 0));

    private double TipsTaken => _cafe.Level.QuestsController.Quests[0].RealProgress.Value;

    public void Dispose() => _cafe.Dispose();

    [Fact]
    public void OneTapTakesAllThatHasGathered()
    {
        Leave("LevelCurrency", 10, isX: true);
        Leave("LevelCurrency", 15);
        var tip = _point.CurrentElement!;
        _cafe.Wait(0.5);
        Assert.Equal(("+25", true, 1f), (tip.Object.Find("amount")!.Get<Text>()!.Value, tip.IsXReward.Value, tip.Object.Find("many")!.Transform.LocalScale.X));
        Press();
        Press();
        _cafe.Wait(0.6);
        Assert.Equal(((25, 0), 1, null, false), (Purse, TipsTaken, _point.CurrentElement, tip.Object.Active));

        Leave("LevelCurrency", 1);
        _cafe.Wait(0.5);
        tip = _point.CurrentElement!;
        Assert.Equal(("+1", false, 0f), (tip.Object.Find("amount")!.Get<Text>()!.Value, tip.IsXReward.Value, tip.Object.Find("many")!.Transform.LocalScale.X));
    }

    [Fact]
    public void ItGrowsUnderTheMouseUntilItIsTaken()
    {
        Leave("LevelCurrency", 10);
        var tip = _point.CurrentElement!;
        _hand.MoveTo(Place);
        _cafe.Wait(0.4);
        Assert.True(tip.Transform.Emphasis > 1);
        Press();
        _cafe.Wait(0.4);
        Assert.Equal((true, 1), (tip.Object.Active, tip.Transform.Emphasis));
    }

    [Fact]
    public void ATapWhileAStallIsOfferedTakesThemAndClosesTheOffer()
    {
        Leave("LevelCurrency", 10);
        _cafe.Level.LevelPopupController.ShowStationPopup<LevelStationBuildPopup>(Player.Station("milk"));
        _cafe.Wait(0.5);
        Press();
        _cafe.Wait(0.6);
        Assert.Equal((1, false), (TipsTaken, ScreensManager.Instance.IsPopupShowed<LevelStationBuildPopup>()));
    }

    [Fact]
    public void KindsAreTakenOneAfterTheOtherWhileNewTipsBegin()
    {
        Leave("Gems", 2);
        Leave("LevelCurrency", 10);
        Press();
        // Rarer tips lie on top.
        Assert.Equal(((0, 2), null), (Purse, _point.CurrentElement));
        Leave("LevelCurrency", 100);
        _cafe.Wait(0.4);
        Assert.Equal(((10, 2), 1), (Purse, TipsTaken));
        Press();
        Assert.Equal(((110, 2), 2), (Purse, TipsTaken));
    }

    [Fact]
    public void ALevelThatEndsTakesItsTipsAlong()
    {
        Leave("Gems", 2);
        Leave("LevelCurrency", 10);
        Press();
        Leave("LevelCurrency", 100);
        var waiting = _point.CurrentElement!;
        _point.LevelDispose();
        _cafe.Wait(1);
        Assert.Equal(((0, 2), null, false), (Purse, _point.CurrentElement, waiting.Object.Active));
    }

    private void Leave(string reward, double amount, bool isX = false) => _point.AddTips(new CommonRewardEntity(MoneyGame.Reward(reward), amount), isX);

    private void Press() => _hand.Click(Place);
}
