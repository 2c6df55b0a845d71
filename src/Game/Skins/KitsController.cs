using Farmstead.Economy;

namespace Farmstead.Skins;

/// <summary>Counts how many pieces of each set are worn, and sums up what that brings.</summary>
public sealed class KitsController(LocalSkinsHandler skinsHandler)
{
    private readonly Dictionary<ItemProfitConfig, SetProfitInfo> _kitProfits = [];
    private readonly Dictionary<ItemSetConfig, int> _worn = [];

    public event Action? OnKitProfitChanged;

    public IReadOnlyDictionary<ItemProfitConfig, SetProfitInfo> KitProfits => _kitProfits;

    /// <summary>Something else is worn.</summary>
    internal void Refresh()
    {
        _worn.Clear();
        foreach (var slot in skinsHandler.Slots.Values)
            if (slot.SkinInfo?.Set is { } set) _worn[set] = _worn.GetValueOrDefault(set) + 1;

        foreach (var profit in _kitProfits.Values) profit.Value = 0;
        foreach (var (set, count) in _worn)
            foreach (var step in set.Profits)
                if (count >= step.ItemsCount) ProfitOf(step.ProfitInfo.Config).Value += step.ProfitInfo.Value;
        OnKitProfitChanged?.Invoke();
    }

    private SetProfitInfo ProfitOf(ItemProfitConfig config)
    {
        if (!_kitProfits.TryGetValue(config, out var profit)) _kitProfits[config] = profit = new SetProfitInfo(config);
        return profit;
    }
}
