using Farmstead.Life;

namespace Farmstead.Core;

/// <summary>
/// A component that stays where another object is. Late in the frame it sees where everything else has moved. Switched on anew,
/// it goes back to the target that the content names.
/// </summary>
public class AttachedObject() : RefreshedComponent(EngineUpdateType.Late)
{
    [Authored] private Transform? _target;
    [Authored] private bool _shouldAttachPosition = true;
    [Authored] private bool _shouldAttachRotation = true;

    public Transform? CurrentTarget { get; private set; }

    public void SetTarget(Transform? target) => CurrentTarget = target;

    public override void Refresh()
    {
        if (!CurrentTarget.Exists()) return;
        if (_shouldAttachPosition) Transform.Position = CurrentTarget.Position;
        if (_shouldAttachRotation) Transform.Rotation = CurrentTarget.Rotation;
    }

    protected override void OnEnabled()
    {
        SetTarget(_target);
        base.OnEnabled();
    }
}
