using Farmstead.Cafe;

namespace Farmstead.Economy;

/// <summary>Tells the staff of the level what they ask when they work: how long it takes, and whether they are lucky.</summary>
public static class StaffLuck
{
    extension(ProfitService profits)
    {
        /// <summary>Seconds to write down an order.</summary>
        public float ServeDuration(ServeCharacterExtension serve)
        {
            if (!serve.IsInstantServe && !profits.ServeInstantAllChance.ChanceCheck) return profits.Config.DefaultServeDuration;
            serve.ShowInstantServe();
            return profits.Config.InstantServeDuration;
        }

        /// <summary>Seconds that a cook takes to make one item.</summary>
        public float CookDuration(CookCharacterExtension cook)
        {
            var isMain = IsMain(cook);
            var chance = isMain ? profits.WorkerInstantChance_Main : profits.WorkerInstantChance;
            var speed = isMain ? profits.ProduceSpeed_Main : profits.ProduceSpeed;
            var usual = cook.OrderData!.TargetStation!.Container.Duration.Value / speed.Value;
            if (Chance.Value >= chance.Value && !cook.IsInstantCook) return usual;
            cook.ShowInstantCook();
            // With every upgrade and quick clothes, some goods take less time than that.
            return Math.Min(profits.Config.InstantCookDuration, usual);
        }

        /// <summary>How many times the usual price an item brings that was just made.</summary>
        public double CookerIncomeMultiplier(CookCharacterExtension cook)
        {
            var chance = profits.MakePerfectItem.Value + (IsMain(cook) ? profits.MakePerfectItem_Main.Value : 0);
            if (chance <= 0 || Chance.Value >= chance) return 1;
            cook.ShowPerfectDish();
            return profits.Config.PerfectDishMultiplier;
        }

        /// <summary>How many times the usual price the cook's items bring on average, without what helps for a while.</summary>
        public double UsualCookerLuck(CookCharacterExtension cook)
        {
            var chance = profits.MakePerfectItem.LastingValue + (IsMain(cook) ? profits.MakePerfectItem_Main.LastingValue : 0);
            return 1 + Math.Clamp(chance, 0, 1) * (profits.Config.PerfectDishMultiplier - 1);
        }

        /// <summary>
        /// Whether the guest leaves a tip: there must be a place for it, and luck decides, but for guests who always leave one.
        /// </summary>
        public bool TrySpawnTips(CustomerImpl customer) =>
            customer.Point?.TipsPoint is not null && (profits.TipsChance.ChanceCheck || customer.AlwaysSpawnTips);
    }

    private static bool IsMain(CharacterExtension worker) => worker.Character.Exts.Contains<PlayerCharacterExtension>();
}
