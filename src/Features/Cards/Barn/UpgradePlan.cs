namespace Farmstead.Cards;

/// <summary>
/// All upgrades of cards that the player can pay now, the cheapest first. They leave the recipes the copies that these take.
/// </summary>
public sealed class UpgradePlan
{
    private readonly List<BarnCardEntity> _steps = [];

    public UpgradePlan(BarnCardsManager barn)
    {
        var cards = barn.Entities.Values.Where(static card => card.SaveData.IsPurchased.Value)
            .Select(card => new PlannedCard(card, barn.CountNeeded(card))).ToList();
        while (cards.Where(static card => card.HasCopies).MinBy(static card => card.Price) is { } next
            && next.Card.CanPay(Price + next.Price))
        {
            Price += next.Price;
            _steps.Add(next.Card);
            next.Rise();
        }
    }

    /// <summary>The cards in the order of their upgrades. A card that rises by two levels is there twice.</summary>
    public IReadOnlyList<BarnCardEntity> Steps => _steps;

    /// <summary>What all upgrades cost together.</summary>
    public float Price { get; private set; }

    /// <summary>A card as it will be after some upgrades.</summary>
    private sealed class PlannedCard(BarnCardEntity card, int needed)
    {
        private float _free = card.SaveData.CollectedExpValue.Value - needed;
        private int _level = card.Progression.CurrentLevel;

        public BarnCardEntity Card => card;

        public bool HasCopies => _level < card.Progression.MaxLevel && _free >= Copies;

        public float Price => card.CurrentUpgradeCurve.Evaluate(_level);

        private float Copies => card.Progression.ExpForLevelUp(_level + 1);

        public void Rise()
        {
            _free -= Copies;
            _level++;
        }
    }
}
