using Farmstead.Cafe;
using Farmstead.Cards;
using Farmstead.Configs;
using Farmstead.Economy;
using Farmstead.Festival;
using Farmstead.Levels;
using Farmstead.Perks;
using Farmstead.Skins;

namespace Farmstead.Desktop;

/// <summary>Counts what a player has never seen before. The next step of something known is nothing new.</summary>
internal sealed class FirstTimes
{
    private readonly HashSet<(string Kind, string Name)> _known = [];
    private readonly List<string> _news = [];

    public int Count => _known.Count;

    /// <summary>Says how many things of each kind a player of the game has met for the first time.</summary>
    public override string ToString() =>
        string.Join(", ", _known.CountBy(static thing => thing.Kind).Select(static kind => $"{kind.Value} {kind.Key}"));

    /// <summary>Looks for something that the player meets for the first time.</summary>
    public void Look(Level level)
    {
        foreach (var thing in Around(level).Concat(Owned()))
            if (_known.Add(thing)) _news.Add($"{thing.Kind} {thing.Name}");
    }

    /// <summary>Names everything that a player of the game has seen for the first time since the last call.</summary>
    public string TakeNews()
    {
        var news = string.Join(", ", _news);
        _news.Clear();
        return news;
    }

    private static IEnumerable<(string Kind, string Name)> Around(Level level)
    {
        yield return ("places", level.LocalImpl?.Name ?? level.Name);
        foreach (var station in level.StationsController.Stations)
            if (station.State != StationState.Foundation) yield return ("stalls", station.StationConfig.Id);
        foreach (var staff in level.Employees)
            if (staff.Count > 0) yield return ("people", staff.Name);
        if (level.VipDirector is { IsActive.Value: true }) yield return ("people", "Madame Truffle");
        if (level.InvestorDirector is { IsActive.Value: true }) yield return ("people", "Mr Penny");
        foreach (var animal in level.AnimalsController.Animals)
            if (animal.LevelSaveData.CollectCount > 0
                || animal is { Object.Active: true } && animal.TryGetExt<NewcomerAnimalExt>(out _))
                yield return ("people", animal.AnalyticsName);
    }

    private static IEnumerable<(string Kind, string Name)> Owned()
    {
        foreach (var door in GameConfigsProvider.Instance.GetConfig<FeatureDoorsConfig>()!.Doors)
            if (FeatureDoorsManager.Instance.IsOpen(door)) yield return ("features", door.Name);
        foreach (var festival in FestivalManager.Instance.Entities)
            if (festival.ActivateExt.IsActive.Value) yield return ("features", festival.Id);
        foreach (var store in LocalSkinsHandler.Instance.Handlers)
            foreach (var piece in store.PurchasedSkinEntities.Keys) yield return ("clothes", $"{piece}");
        foreach (var card in BarnCardsManager.Instance.Entities.Values)
            if (card.SaveData.IsPurchased.Value) yield return ("cards", card.Reward.AnalyticsName);
        foreach (var talent in PerksManager.Instance.Perks)
            if (talent.IsOwned) yield return ("talents", talent.Id);
    }
}
