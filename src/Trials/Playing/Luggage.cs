using System.Globalization;
using Farmstead.Cards;
using Farmstead.Configs;
using Farmstead.Money;
using Farmstead.Perks;
using Farmstead.Saving;
using Farmstead.Skins;

namespace Farmstead.Trials;

/// <summary>
/// What a player takes along from place to place: gems, and clothes, cards and talents with their levels, as players count them.
/// Whoever begins at a later place has what Luggage.txt says, a list that the automatic player has written.
/// </summary>
internal static class Luggage
{
    private const string Gems = "gems";

    private static readonly ResourceChangeInfo Change = new("luggage");

    /// <summary>Everything that the player has now, by its name.</summary>
    public static Dictionary<string, int> Look()
    {
        var all = new Dictionary<string, int> { [Gems] = (int)PremiumMoneyHandler.Instance.Balance };
        foreach (var alike in LocalSkinsHandler.Instance.Handlers.SelectMany(static store => store.PurchasedSkinEntities.Values))
            if (!alike[0].Reward.IsDefault) all[alike[0].Id] = alike.Max(static piece => ((IExpReward)piece.Reward).Level(piece)) + 1;
        foreach (var card in BarnCardsManager.Instance.Entities.Values)
            if (card.SaveData.IsPurchased.Value) all[card.Reward.Id] = card.Progression.CurrentLevel + 1;
        foreach (var talent in PerksManager.Instance.Perks)
            if (talent.IsOwned) all[talent.Id] = talent.CurrentLevel.Value + 1;
        return all;
    }

    /// <summary>Gives the player what somebody has who comes to a place for the first time. Nothing is taken but gems.</summary>
    /// <param name="place">The number of the place, counted from 1.</param>
    public static void Give(int place)
    {
        // They have read long ago what each kind of money is good for.
        var known = StovanicSave.Instance.GetData<NewMoneySaveData>()!.Known;
        known.AddRange(GameConfigsProvider.Instance.GetConfig<NewMoneyConfig>()!.Kinds.Select(static kind => kind.Reward.Id).Except(known));
        foreach (var (name, level) in Read(place))
            if (name == Gems) PremiumMoneyHandler.Instance.SetResource(level, Change);
            else if (BarnCardsManager.Instance.Entities.TryGetValue(name, out var card)) Give(card, level);
            else if (PerksManager.Instance.Perks.FirstOrDefault(talent => talent.Id == name) is { } talent) Give(talent, level);
            else if (FindPiece(name) is { } piece) Give(piece, level);
            else throw new InvalidOperationException($"Luggage.txt names \"{name}\", which the game does not know. Write the list anew.");
        // The wardrobe advises nothing that takes another bonus from a set. Players give that up for a better piece.
        foreach (var store in LocalSkinsHandler.Instance.Handlers)
            store.PurchasedSkinEntities.Values.SelectMany(static alike => alike)
                .MaxBy(static piece => piece.Exts.GetExt<LocalCharacterSkinExt>()!.Income)?.Use();
        foreach (var store in LocalSkinsHandler.Instance.Handlers) store.Best?.Skin.Use();
        LocalSkinsHandler.Instance.HasNews.Value = false;
    }

    /// <summary>Reads what a player brings along to a place. Each line of the list adds to those before it.</summary>
    private static Dictionary<string, int> Read(int place)
    {
        var all = new Dictionary<string, int>();
        using var list = new StreamReader(typeof(Luggage).Assembly.GetManifestResourceStream("Luggage.txt")!);
        while (list.ReadLine() is { } line)
        {
            if (line.StartsWith('#')) continue;
            var parts = line.Split(": ");
            if (int.Parse(parts[0], CultureInfo.InvariantCulture) > place) break;
            foreach (var thing in parts[1].Split(", "))
                all[thing[..thing.IndexOf(' ')]] = int.Parse(thing[thing.IndexOf(' ')..], CultureInfo.InvariantCulture);
        }
        return all;
    }

    private static void Give(BarnCardEntity card, int level)
    {
        if (!card.SaveData.IsPurchased.Value) card.AddCollected(1, Change);
        while (card.Progression.CurrentLevel < level - 1 && !card.Progression.IsMax)
        {
            // An upgrade uses up copies.
            card.SaveData.CollectedExpValue.Value += card.Progression.ExpForNextLevel;
            card.UpgradeCardForce();
        }
        card.ClearNew();
    }

    private static void Give(PerkEntity talent, int level)
    {
        if (!talent.IsOwned) talent.Buy();
        while (talent.CurrentLevel.Value < level - 1) talent.Upgrade();
    }

    private static ISkinReward? FindPiece(string name) => LocalSkinsHandler.Instance.Handlers
        .Select(store => store.AvailableSkinsRewards.GetValueOrDefault(name)).FirstOrDefault(static piece => piece is not null);

    private static void Give(ISkinReward reward, int level)
    {
        if (!reward.SkinHandler.HasResource(reward)) reward.LockedData.Collect(Change);
        var piece = reward.SkinEntity(0);
        var details = piece.Exts.GetExt<LocalCharacterSkinExt>()!;
        details.LocalSave.Exp = Math.Max(details.LocalSave.Exp, details.LocalReward.ExpOfLevel(level - 1));
        // Tells everybody who counts what the clothes bring.
        LocalSkinsHandler.Instance.UpgradeSkin(details, [], Change.Placement);
        piece.SetNew(false);
    }
}
