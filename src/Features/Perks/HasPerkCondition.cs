using Farmstead.Core;

namespace Farmstead.Perks;

/// <summary>Lets conditions be asked again when a talent was learned.</summary>
public sealed class PerksContainsListener : IConditionController
{
    public event Action? OnConditionRefresh;

    public void Refresh() => OnConditionRefresh?.Invoke();
}

/// <summary>Holds once Robin has a certain talent.</summary>
public sealed class HasPerkCondition : OneCommonConditionBase
{
    [Authored] private PerkConfig _perk = null!;

    public override IConditionController ConditionController => PerksManager.Instance.ContainsListener;

    protected override bool IsSuccessImpl => PerksManager.Instance.GetPerk(_perk)?.IsOwned == true;
}
