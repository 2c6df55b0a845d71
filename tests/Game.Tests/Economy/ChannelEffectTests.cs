/*
 * Checks the channels of ProfitService by what they do in a small café. The constructor raises the
 * one stall, opens its boxes and cancels the chances that would disturb the numbers. FindCooks
 * then lets the café run until Robin and another cook both have an order, and the tests write a
 * bonus into a channel and read durations, speeds, prices or words again.
 */
using Farmstead.Cafe;
using Farmstead.Economy;
using Farmstead.Game.Tests.Cafe;

namespace Farmstead.Game.Tests.Economy;

/// <summary>What bonuses change in a café where Robin and a cook make milk and a waiter writes it down.</summary>
[Collection(RunningGame.Name)]
public sealed class ChannelEffectTests : IDisposable
{
    /// <summary>
    /// The test framework makes a new instance of the class for each test, so every test has its
    /// own café, and Dispose closes it afterwards.
    /// </summary>
    private readonly OpenCafe _cafe = new(stations: 1, waiters: 1, cooks: 1);

    public ChannelEffectTests()
    {
        // The first star brings a second place to cook.
        for (var i = 0; i < 2; i++) _cafe.Stations[0].Upgrade(default);
        _cafe.Wait(1);
        _cafe.Stations[0].BoxController.OpenAllBoxes();
        // Writing the negative default brings both chances to nothing, so no lucky dish or tip
        // changes a number by accident, and a bonus of 1 later makes the perfect dish certain.
        foreach (var luck in new[] { Profits.MakePerfectItem, Profits.TipsChance }) luck.WriteValue("none", "test", -luck.DefaultValue);
    }

    private static ProfitService Profits => ProfitService.Instance;

    public void Dispose() => _cafe.Dispose();

    [Fact]
    public void ABonusChangesWhatItSaysAndNothingElse()
    {
        var (cook, robin) = FindCooks();
        var waiter = _cafe.Find<WaitersContainer>().CharactersEnumerable.First().Exts.GetExt<ServeCharacterExtension>()!;
        var (stall, upgrade) = (_cafe.Stations[0], _cafe.Level.BoostersController.BoosterInfos[0]);
        // Noted before any bonus, as the divisors for Look, so that reward and prices first read
        // as 1 times.
        var (income, price, upgradePrice) = (stall.ResultReward.Value, stall.Price.Value, upgrade.ResultPrice.Value);
        var before = Look();
        // Each row is a channel, its bonus and the full list of sentences that may change. The
        // last row takes off far more than the whole price, which must end at 0 and not below.
        foreach (var (channel, bonus, changed) in new (LevelProfitImpl, float, string)[]
        {
            (Profits.ProduceSpeed, 1, "the cook needs 1.25 s"),
            (Profits.ProduceSpeed_Main, 1, "Robin needs 1.25 s"),
            (Profits.WorkerInstantChance, 1, "the cook needs 0.35 s"),
            (Profits.WorkerInstantChance_Main, 1, "Robin needs 0.35 s"),
            (Profits.CookInstantAllChance, 1, "the cook needs 0.35 s, Robin needs 0.35 s"),
            (Profits.MakePerfectItem, 1, "the cook's milk counts 3 times, Robin's milk counts 3 times"),
            (Profits.MakePerfectItem_Main, 1, "Robin's milk counts 3 times"),
            (Profits.ServeInstantAllChance, 1, "the waiter needs 0.35 s"),
            (Profits.CustomerSpeed, 0.5f, "guests walk 4.5"),
            (Profits.WorkerAllSpeed, 0.5f, "the cook walks 6.6, Robin walks 6.6"),
            (Profits.WorkerSpeed, 0.5f, "the cook walks 6.6"),
            (Profits.WorkerSpeedMain, 0.5f, "Robin walks 6.6"),
            (Profits.IncomeProfit, 0.5f, "milk brings 1.5 times"),
            (Profits.AllStationsIncomeMult, 0.5f, "milk brings 1.5 times"),
            (Profits.AllStationsUpgradeSaleMult, 0.25f, "the stall costs 0.75 times"),
            (Profits.AllUpgradesSaleMult, 0.25f, "upgrades cost 0.75 times"),
            (Profits.AllUpgradesSaleMult, 7, "upgrades cost 0 times"),
        })
        {
            channel.WriteValue("test", "test", bonus);
            // Except leaves the sentences that were not there before, in the order of Look. A side
            // effect on anything else that is listed would add a sentence and fail.
            Assert.Equal(changed, string.Join(", ", Look().Except(before)));
            // Removed under the same two keys, so the next row starts from the plain café again.
            channel.RemoveValue("test", "test");
        }

        string[] Look() =>
        [
            .. new FormattableString[]
            {
                $"the cook needs {Profits.CookDuration(cook)} s", $"Robin needs {Profits.CookDuration(robin)} s",
                $"the cook's milk counts {Profits.CookerIncomeMultiplier(cook)} times", $"Robin's milk counts {Profits.CookerIncomeMultiplier(robin)} times",
                $"the waiter needs {Profits.ServeDuration(waiter)} s",
                $"the cook walks {cook.Character.MovingController.Speed:0.##}", $"Robin walks {robin.Character.MovingController.Speed:0.##}",
                $"guests walk {_cafe.Guests[0].MovingController.Speed}",
                $"milk brings {stall.ResultReward.Value / income} times", $"the stall costs {stall.Price.Value / price} times",
                $"upgrades cost {upgrade.ResultPrice.Value / upgradePrice} times",
            }.Select(FormattableString.Invariant),
        ];
    }

    [Fact]
    public void CookingAtOnceNeverTakesLongerThanCooking()
    {
        var (cook, _) = FindCooks();
        Profits.ProduceSpeed.WriteValue("test", "test", 9);
        // A bonus of 1 gave 1.25 above and 9 gives 0.25, which both fit 2.5 / (1 + bonus). That is
        // already shorter than the 0.35 of cooking at once, so the second check must not rise to
        // 0.35.
        Assert.Equal(0.25, Profits.CookDuration(cook), 5);
        Profits.CookInstantAllChance.WriteValue("test", "test", 1);
        Assert.Equal(0.25, Profits.CookDuration(cook), 5);
    }

    [Fact]
    public void APerfectDishIsAnnouncedWhereItIsMade()
    {
        var (cook, _) = FindCooks();
        Assert.DoesNotContain("Perfect x3", Words());
        Profits.MakePerfectItem.WriteValue("test", "test", 1);
        // Called for its side effect: asking for the multiplier also announces the perfect dish,
        // and the result is not needed.
        Profits.CookerIncomeMultiplier(cook);
        Assert.Contains("Perfect x3", Words());

        IEnumerable<string> Words() => _cafe.Level.CanvasUiSpawnObjectsRoot!.Object.GetBelow<Text>()
            .Where(text => text.Object.ActiveInHierarchy).Select(text => text.Words);
    }

    /// <summary>Finds the cook and Robin once both have something to make.</summary>
    private (CookCharacterExtension Cook, CookCharacterExtension Robin) FindCooks()
    {
        // The café is stepped at most 2000 times, and the state is looked at before each step, so
        // cooks who are ready at once cost no time.
        for (var i = 0; i < 2000; i++)
        {
            // Guests and others without the extension give null and drop out, as do cooks without
            // a station to work at.
            var cooks = _cafe.Everybody.Select(c => c.Exts.GetExt<CookCharacterExtension>()).Where(c => c?.OrderData?.TargetStation is not null).ToList();
            // The waiter sometimes cooks as well.
            if (cooks.Find(static cook => cook!.Character.IsPlayer) is { } robin && cooks.Find(cook => cook != robin) is { } other) return (other, robin);
            _cafe.Step();
        }
        // Fails with a clear reason here, so callers never have to deal with a missing cook.
        throw new InvalidOperationException("They never cook together.");
    }
}
