using Farmstead.Cafe;

namespace Farmstead.Economy;

// What the people of the level ask when they work: how long it takes, and whether they are lucky.
public sealed partial class ProfitService
{
    /// <summary>Multiplies what the investor brings; by chance more than usual while the level is young.</summary>
    public double StartupMult
    {
        get
        {
            var level = CurrentStationsLevel.Value;
            if (level < 1 || level >= Config.StartMultMaxStationsLevel) return 1;
            return 1 + (Config.StartMultValue.RandomValue - 1) * (1 - (float)level / Config.StartMultMaxStationsLevel);
        }
    }

    /// <summary>Seconds to write down an order.</summary>
    public float ServeDuration(ServeCharacterExtension serve)
    {
        if (!serve.IsInstantServe && !ServeInstantAllChance.ChanceCheck) return Config.DefaultServeDuration;
        serve.ShowInstantServe();
        return Config.InstantServeDuration;
    }

    /// <summary>Seconds to make one item.</summary>
    public float CookDuration(CookCharacterExtension cook)
    {
        var isMain = IsMain(cook);
        var chance = isMain ? WorkerInstantChance_Main : WorkerInstantChance;
        if (Chance.Value < chance.Value || cook.IsInstantCook)
        {
            cook.ShowInstantCook();
            return Config.InstantCookDuration;
        }
        var speed = isMain ? ProduceSpeed_Main : ProduceSpeed;
        return cook.OrderData!.TargetStation!.Container.Duration.Value / speed.Value;
    }

    /// <summary>How many times its price an item brings that was just made.</summary>
    public double CookerIncomeMultiplier(CookCharacterExtension cook)
    {
        double chance = MakePerfectItem.Value;
        if (IsMain(cook)) chance += MakePerfectItem_Main.Value;
        if (chance <= 0 || Chance.Value >= chance) return 1;
        cook.ShowPerfectDish();
        return Config.PerfectDishMultiplier;
    }

    /// <summary>The guest has a place for a tip and wants to leave one.</summary>
    public bool TrySpawnTips(CustomerImpl customer) =>
        customer.Point?.TipsPoint is not null && (TipsChance.ChanceCheck || customer.AlwaysSpawnTips);

    private static bool IsMain(CharacterExtension worker) => worker.Character.Exts.Contains<PlayerCharacterExtension>();
}
