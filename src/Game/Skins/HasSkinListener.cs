using Farmstead.Core;

namespace Farmstead.Skins;

/// <summary>Tells when the player has got the first piece of clothing of their own.</summary>
public sealed class HasSkinListener : IConditionController
{
    private readonly LocalSkinsHandler _handler;

    public HasSkinListener(LocalSkinsHandler handler)
    {
        _handler = handler;
        foreach (var store in handler.Handlers) store.OnAddNewSkin += _ => OnConditionRefresh?.Invoke();
    }

    public event Action? OnConditionRefresh;

    /// <summary>Once there is one, it stays the same.</summary>
    public ISkinReward? NewSkin => field ??= _handler.Handlers.SelectMany(static store => store.PurchasedSkinEntities.Values)
        .Select(static pieces => pieces[0].Reward).FirstOrDefault(static reward => !reward.IsDefault);
}
