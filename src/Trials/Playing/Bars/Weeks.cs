using Farmstead.Economy;
using Farmstead.Skins;

namespace Farmstead.Trials;

/// <summary>Watches whether what goes along from place to place still matters in the fourth week.</summary>
internal sealed class Weeks
{
    /// <summary>The player comes twice a day.</summary>
    private const int Visits = 14;

    /// <summary>The clothes that were worth having when they came: Robin has worn them, or they belong to a set.</summary>
    private readonly HashSet<string> _clothes = [];

    private int _visits;
    private double _sum;

    /// <summary>
    /// For each week, what clothes, cards and talents add to the income in the mean of its visits: 1.5 makes 100 coins 250. Its
    /// last visit alone would tell more about whether a hat was found on Sunday or on Monday.
    /// </summary>
    public List<double> Added { get; } = [];

    /// <summary>For each week, the clothes that were better than those that Robin wore, or one more for a set.</summary>
    public List<int> GoodClothes { get; } = [];

    /// <summary>By how much the bonus of the slowest week has grown, as a factor; none in the first week.</summary>
    public double? LeastGrowth => Added.Count < 2 ? null : Added.Zip(Added.Skip(1), static (before, after) => after / before).Min();

    /// <summary>Looks at what the player has at the end of each visit, of which there are two a day.</summary>
    public void Leave()
    {
        var known = _clothes.Count;
        foreach (var store in LocalSkinsHandler.Instance.Handlers)
            foreach (var alike in store.PurchasedSkinEntities.Values)
                if (alike[0].Reward is IItemSkinReward { IsDefault: false, CharacterSkinInfo.Set: var set }
                    && (set is not null || alike.Exists(static piece => piece.IsUsed)))
                    _clothes.Add(alike[0].Id);
        if (_visits++ % Visits == 0) GoodClothes.Add(0);
        GoodClothes[^1] += _clothes.Count - known;
        _sum += ProfitService.Instance.IncomeProfit.Value - 1;
        if (_visits % Visits != 0) return;
        Added.Add(_sum / Visits);
        _sum = 0;
    }
}
