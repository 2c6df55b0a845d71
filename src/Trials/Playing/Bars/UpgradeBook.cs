using Farmstead.Levels;

namespace Farmstead.Trials;

/// <summary>Writes down what the upgrades of each place bring when the player can first pay them.</summary>
internal sealed class UpgradeBook
{
    /// <summary>Seconds after the game's start in which it cannot say yet what an upgrade will bring.</summary>
    private const double Beginning = 90;

    /// <summary>The share of the income that an upgrade should bring.</summary>
    private const double Felt = 0.05;

    private readonly SortedDictionary<int, Dictionary<string, (double Price, double Gain)>> _places = [];

    /// <summary>Looks at what the player can buy. To be called several times a second on the farm.</summary>
    public void Look(Level level, IReadOnlyList<Wish> wishes)
    {
        var place = level.LevelIndex + 1;
        // When the road begins anew, its places go by too fast to be compared.
        if (place > LongRun.LastPlace) return;
        if (!_places.TryGetValue(place, out var upgrades)) _places[place] = upgrades = [];
        foreach (var wish in wishes)
            if (wish is { Upgrade: { } upgrade, CanPay: true } && (Clock.UnscaledTime < Beginning || !upgrades.ContainsKey(upgrade.Id)))
                upgrades[upgrade.Id] = (wish.Price, upgrade.Config.UpgradeImpl.FindGain(level, upgrade.ImplData));
    }

    public void Print()
    {
        var gains = _places.Where(static place => place.Key >= LongRun.FirstLatePlace)
            .SelectMany(static place => place.Value.Values).Select(static upgrade => upgrade.Gain).ToList();
        if (gains.Count > 0)
            Bar.Print("upgrades from 4-1 on that bring a twentieth or more when first paid",
                (double)gains.Count(static gain => gain >= Felt) / gains.Count, "parts", 0.8, 1);
        foreach (var (place, upgrades) in _places)
            Console.WriteLine($"Upgrades of level {place}: " + string.Join(", ", upgrades.Select(
                static upgrade => Invariant($"{upgrade.Key} {upgrade.Value.Price:0.0e0} {upgrade.Value.Gain:+0%}"))));
    }
}
