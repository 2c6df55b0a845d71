namespace Farmstead.Rewards;

/// <summary>What is handed over together to whoever comes back.</summary>
public sealed class MorningGiftsConfig : ConfigAsset
{
    /// <summary>The gifts, as the player reads them from above.</summary>
    [Authored] public List<MorningGift> Gifts { get; private set; } = [];
}
