using Farmstead.Core;
using Farmstead.Rewards;

namespace Farmstead.Cards;

/// <summary>
/// Says when something waits for the player in the barn. It stops watching the cards and recipes when the barn ends.
/// </summary>
public sealed class BarnNews(BarnCardsManager barn)
{
    /// <summary>Whether the barn's button shows that something waits in the barn.</summary>
    public ChangeableValue<bool> IsNotification { get; } = new();

    /// <summary>
    /// Whether something in the barn waits that the player has not seen yet; over when they leave the barn, until something
    /// else comes.
    /// </summary>
    public ChangeableValue<bool> IsDisableableNotification { get; } = new();

    /// <summary>
    /// Begins to watch for news in the barn. To be called when all cards and packs that it can have are there.
    /// </summary>
    public void Initialize()
    {
        barn.Hear(barn.UpgradablePack.UnCollectedProgressionReward, RefreshDisableableNotification);
        RefreshDisableableNotification();
        barn.Hear(barn.FirstGift.IsLeft, Refresh);
        barn.Hear(CardPackHandler.Instance.ClosedCount, Refresh);
        barn.Follow(IsDisableableNotification, Refresh);
    }

    /// <summary>Lets the barn's news mark look again whenever there is something new about this card or recipe.</summary>
    public void Watch(ChangeableValue<bool> isNew, ChangeableValue<bool> isNotification)
    {
        barn.Hear(isNew, RefreshDisableableNotification);
        barn.Hear(isNotification, RefreshDisableableNotification);
    }

    public void Watch(CycleRewardEntity cycle) => barn.Hear(cycle.IsNotification, Refresh);

    /// <summary>Marks all cards and recipes as seen: nothing is new any more.</summary>
    public void MarkSeen()
    {
        foreach (var card in barn.Entities.Values) card.ClearNew();
        foreach (var recipe in barn.Blueprints.Values) recipe.Save.IsNew.Value = false;
        IsDisableableNotification.Value = false;
    }

    private void RefreshDisableableNotification() => IsDisableableNotification.Value =
        barn.UpgradablePack.UnCollectedProgressionReward.Value is not null
        || barn.Blueprints.Values.Any(static recipe => recipe.IsNotification.Value || recipe.Save.IsNew.Value)
        || barn.Entities.Values.Any(static card => card.IsNotification.Value || card.SaveData.IsNew.Value);

    private void Refresh() => IsNotification.Value =
        IsDisableableNotification.Value || barn.FirstGift.IsLeft.Value || CardPackHandler.Instance.ClosedCount.Value > 0
        || barn.CycleRewardEntities.Exists(static cycle => cycle.IsNotification.Value);
}
