using Farmstead.Cards;
using Farmstead.Configs;
using Farmstead.Outside;

namespace Farmstead.Trials;

/// <summary>Looks at what chests and packs of cards bring: something new, or what the player has.</summary>
internal sealed class Finds : IAnalyticsImplementation
{
    private const int FirstPieces = 10;

    private readonly HashSet<string> _clothes = [];
    private readonly HashSet<string> _cards = [];

    /// <summary>For each find from a chest, in their order, whether it was new.</summary>
    private readonly List<bool> _unpacked = [];

    /// <summary>
    /// The reasons why the player got the last pieces of clothing; those of a chest come just before the chest is reported.
    /// </summary>
    private readonly List<(string Purpose, bool IsNew)> _pieces = [];

    private int _packs;
    private int _newCards;

    public AnalyticsType Type => AnalyticsType.All;

    /// <summary>How many of the first pieces of clothing from chests were new; none before there were enough of them.</summary>
    public double? NewPieces => _unpacked.Count < FirstPieces ? null : _unpacked.Take(FirstPieces).Count(static isNew => isNew);

    /// <summary>
    /// How many packs of cards the player opened for each new card until half of all cards were found; none before the first
    /// pack.
    /// </summary>
    public double? PacksForCard => _packs == 0 ? null : (double)_packs / _newCards;

    private static int HalfOfCards => (GameConfigsProvider.Instance.GetConfig<BarnCardsConfig>()!.Rewards.Count + 1) / 2;

    public void SendEvent(string eventName, IReadOnlyDictionary<string, object> parameters)
    {
        switch (eventName)
        {
            case "skin_unlock":
                // The number behind the name of a piece of clothing is its level.
                _pieces.Add(((string)parameters["unlock_type"], _clothes.Add(((string)parameters["skin_name"]).Split(':')[0])));
                break;
            case "chest" when parameters["action"] is "open":
                var purpose = $"{parameters["chest_type"]}_{parameters["chest_placement"]}";
                _unpacked.AddRange(_pieces.Where(piece => piece.Purpose == purpose).Select(static piece => piece.IsNew));
                _pieces.Clear();
                break;
            case "card_get" or "blueprint_get" when _cards.Count < HalfOfCards:
                var isFromPack = ((string)parameters["unlock_type"]).Contains("pack", StringComparison.Ordinal);
                if (isFromPack) _packs++;
                // Some cards are made after a recipe and come from no pack, so they are not counted.
                if (eventName == "card_get" && _cards.Add((string)parameters["card_name"]) && isFromPack) _newCards++;
                break;
        }
    }

    public void ForceSendAll() { }
}
