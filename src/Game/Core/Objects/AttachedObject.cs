using Farmstead.App;

namespace Farmstead.Core;

/// <summary>Stays where another object is.</summary>
public class AttachedObject : Component
{
    [Authored] private Transform? _target;
    [Authored] private bool _shouldAttachPosition = true;
    [Authored] private bool _shouldAttachRotation = true;

    /// <summary>When it follows: late, it sees where everything else has moved in the frame.</summary>
    [Authored] private EngineUpdateType _updateType = EngineUpdateType.Late;

    public Transform? CurrentTarget => _target;

    public void SetTarget(Transform? target) => _target = target;

    public virtual void Refresh()
    {
        if (!_target.Exists()) return;
        if (_shouldAttachPosition) Transform.Position = _target.Position;
        if (_shouldAttachRotation) Transform.Rotation = _target.Rotation;
    }

    protected override void OnEnabled() => MainGameBehaviour.Instance.AddUpdater(_updateType, Refresh);

    protected override void OnDisabled()
    {
        if (EditorUtils.IsRuntime && MainGameBehaviour.IsCreated) MainGameBehaviour.Instance.RemoveUpdater(_updateType, Refresh);
    }
}
