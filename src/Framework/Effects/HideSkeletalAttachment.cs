namespace Farmstead.Effects;

/// <summary>Leaves slots of a figure empty, whatever its skins put there.</summary>
public sealed class HideSkeletalAttachment : Component, ISelfChecking
{
    [Authored(Own = true)] private Skeleton _skeletonGraphic = null!;
    [Authored(Needed = true)] private List<string> _slots = [];

    public IEnumerable<string> FindMistakes() => _skeletonGraphic?.Rig?.FindUnknownSlots(_slots) ?? [];

    protected override void OnStarted()
    {
        foreach (var slot in _slots) _skeletonGraphic.SetSlot(slot, new SlotLook(IsHidden: true));
    }
}
