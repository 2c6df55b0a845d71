namespace Farmstead.Effects;

/// <summary>Leaves slots of a figure empty, whatever its skins put there.</summary>
public sealed class HideSkeletalAttachment : Component, ISelfChecking
{
    [Authored(Own = true)] private Skeleton _skeletonGraphic = null!;
    [Authored(Needed = true)] private List<string> _slots = [];

    public IEnumerable<string> FindMistakes() => _skeletonGraphic?.Rig is not { } rig
        ? [] : _slots.Except(rig.Slots.Select(static slot => slot.Name)).Select(slot => $"{rig.AssetPath} has no slot \"{slot}\".");

    protected override void OnStarted()
    {
        foreach (var slot in _slots) _skeletonGraphic.SetSlot(slot, new SlotLook(IsHidden: true));
    }
}
