namespace Farmstead.Rewards;

/// <summary>The gifts that are handed over together to a player who comes back.</summary>
public sealed class MorningGiftsConfig : ConfigAsset
{
    /// <summary>The gifts, as the player reads them from above.</summary>
    [Authored] public List<MorningGift> Gifts { get; private set; } = [];
}
