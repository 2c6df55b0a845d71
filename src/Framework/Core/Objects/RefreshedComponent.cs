using Farmstead.Life;

namespace Farmstead.Core;

/// <summary>A component that does its work once a frame, in the phase that its content chooses.</summary>
public abstract class RefreshedComponent(EngineUpdateType defaultType) : Component
{
    [Authored] private EngineUpdateType _updateType = defaultType;

    public abstract void Refresh();

    protected override void OnEnabled() => MainGameBehaviour.Instance.AddUpdater(_updateType, Refresh);

    protected override void OnDisabled()
    {
        if (EditorUtils.IsRuntime && MainGameBehaviour.IsCreated) MainGameBehaviour.Instance.RemoveUpdater(_updateType, Refresh);
    }
}
