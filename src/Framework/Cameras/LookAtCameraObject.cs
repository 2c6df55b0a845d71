using Farmstead.Core;
using Farmstead.Life;

namespace Farmstead.Cameras;

/// <summary>A component that always turns the front of its object to something, wherever the two go.</summary>
public sealed class LookAtCameraObject() : RefreshedComponent(EngineUpdateType.Default)
{
    /// <summary>The object that this one turns its front to; left out, the camera that shows the level.</summary>
    [Authored] private SceneObject? _lookTarget;

    /// <summary>
    /// The direction in which the object faces the camera: below zero the object turns its back to the camera.
    /// </summary>
    [Authored(Signed = true)] private float _directionMultiplier = 1;

    public override void Refresh()
    {
        if (!_lookTarget.Exists()) return;
        var direction = _lookTarget.Transform.Position - Transform.Position;
        if (VectorUtills.IsEquals(direction, Vector3.Zero)) return;
        Transform.Rotation = Angles.ToRotation(Angles.Towards(direction * _directionMultiplier));
    }

    protected override void OnStarted() => _lookTarget ??= GameContainer.Instance.MainCamera?.Object;
}
