using Farmstead.Core;

namespace Farmstead.Skins;

/// <summary>Tells when the player has something else to wear, or no longer has.</summary>
public sealed class HasSkinListener : IConditionController
{
    public HasSkinListener(LocalSkinsHandler handler)
    {
        foreach (var store in handler.Handlers)
        {
            store.OnAddNewSkin += _ => OnConditionRefresh?.Invoke();
            store.OnChangeUsedSkin += _ => OnConditionRefresh?.Invoke();
        }
    }

    public event Action? OnConditionRefresh;
}
