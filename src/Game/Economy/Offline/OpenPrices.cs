using Farmstead.Levels;

namespace Farmstead.Economy;

/// <summary>Knows what is still to buy in a level.</summary>
public static class OpenPrices
{
    extension(Level level)
    {
        /// <summary>
        /// What every stall, every level of a stall and every upgrade costs that the player does not have yet.
        /// </summary>
        public IEnumerable<double> FindOpenPrices()
        {
            foreach (var station in level.StationsController.Stations)
            {
                var isBuilt = station.State != StationState.Foundation;
                if (!isBuilt) yield return station.BuildPrice;
                for (var step = isBuilt ? station.CurrentLevel.Value : station.FirstLevel; step < station.MaxLevel; step++)
                    yield return station.GetPriceForLevel(step);
            }
            foreach (var upgrade in level.BoostersController.BoosterInfos)
                if (!upgrade.IsPurchased.Value) yield return upgrade.ResultPrice.Value;
        }

        /// <summary>
        /// What a share of the things that are still to buy costs, the cheapest first. Each costs about a tenth more than the one
        /// before: a tenth of all their prices would buy most of them.
        /// </summary>
        public double FindPriceOf(double share)
        {
            var prices = level.FindOpenPrices().Order().ToList();
            var count = share * prices.Count;
            var whole = (int)count;
            return prices.Take(whole).Sum() + (count - whole) * prices.ElementAtOrDefault(whole);
        }

        /// <summary>What share of the things that are still to buy so many coins pay, the cheapest first.</summary>
        public double FindShareFor(double coins)
        {
            var prices = level.FindOpenPrices().Order().ToList();
            for (var i = 0; i < prices.Count; i++)
            {
                if (coins < prices[i]) return (i + coins / prices[i]) / prices.Count;
                coins -= prices[i];
            }
            return 1;
        }

        /// <summary>
        /// What the next stall costs that is no gift, or else the cheapest thing that is still to buy; 0 when there is nothing.
        /// </summary>
        public double FindNextPrice() => level.StationsController.Stations
            .Where(static station => station is { State: StationState.Foundation, BuildPrice: > 0 })
            .Select(static station => station.BuildPrice).DefaultIfEmpty(level.FindOpenPrices().DefaultIfEmpty().Min()).Min();
    }
}
