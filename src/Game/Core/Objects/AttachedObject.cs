using Farmstead.App;

namespace Farmstead.Core;

/// <summary>Stays where another object is. Late in the frame it sees where everything else has moved.</summary>
public class AttachedObject() : RefreshedComponent(EngineUpdateType.Late)
{
    [Authored] private Transform? _target;
    [Authored] private bool _shouldAttachPosition = true;
    [Authored] private bool _shouldAttachRotation = true;

    public Transform? CurrentTarget => _target;

    public void SetTarget(Transform? target) => _target = target;

    public override void Refresh()
    {
        if (!_target.Exists()) return;
        if (_shouldAttachPosition) Transform.Position = _target.Position;
        if (_shouldAttachRotation) Transform.Rotation = _target.Rotation;
    }
}
