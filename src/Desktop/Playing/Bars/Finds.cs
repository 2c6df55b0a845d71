using Farmstead.Cards;
using Farmstead.Configs;
using Farmstead.Outside;

namespace Farmstead.Desktop;

/// <summary>Looks at what chests and packs of cards bring: something new, or what the player has.</summary>
internal sealed class Finds : IAnalyticsImplementation
{
    private const int FirstPieces = 10;

    private readonly HashSet<string> _clothes = [];
    private readonly HashSet<string> _cards = [];

    /// <summary>Pieces come just before the chest that they lay in is reported.</summary>
    private readonly List<bool> _unpacked = [];

    private int _pieces;
    private int _newPieces;
    private int _packs;

    public AnalyticsType Type => AnalyticsType.All;

    /// <summary>How many of the first pieces from chests were new; none before there were so many.</summary>
    public double? NewPieces => _pieces < FirstPieces ? null : _newPieces;

    /// <summary>How many packs one opened for each new card until half of all were found; none before the first pack.</summary>
    public double? PacksForCard => _packs == 0 ? null : (double)_packs / _cards.Count;

    private static int HalfOfCards => (GameConfigsProvider.Instance.GetConfig<BarnCardsConfig>()!.Rewards.Count + 1) / 2;

    public void SendEvent(string eventName, IReadOnlyDictionary<string, object> parameters)
    {
        switch (eventName)
        {
            case "skin_unlock":
                // The number behind the name is the level of the piece.
                _unpacked.Add(_clothes.Add(((string)parameters["skin_name"]).Split(':')[0]));
                break;
            case "chest" when parameters["action"] is "get":
                foreach (var isNew in _unpacked.Take(FirstPieces - _pieces))
                {
                    _pieces++;
                    if (isNew) _newPieces++;
                }
                _unpacked.Clear();
                break;
            case "card_get" or "blueprint_get" when ((string)parameters["unlock_type"]).Contains("pack", StringComparison.Ordinal):
                if (_cards.Count >= HalfOfCards) break;
                _packs++;
                if (eventName == "card_get") _cards.Add((string)parameters["card_name"]);
                break;
        }
    }

    public void ForceSendAll() { }
}
