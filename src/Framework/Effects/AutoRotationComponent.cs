using Farmstead.Core;
using Farmstead.Services;

namespace Farmstead.Effects;

/// <summary>Turns an object all the time, like the sails of a mill.</summary>
public sealed class AutoRotationComponent : Component
{
    /// <summary>Turned all the time, like the sails of a mill; left out, the component's own object.</summary>
    [Authored] private SceneObject? _overrideRoot;

    /// <summary>The axis that the object turns about; for pictures of the level it is [0, 0, 1].</summary>
    [Authored] private Vector3 _axis = Vector3.UnitY;

    /// <summary>How far the ever-turning object turns in a second, in degrees.</summary>
    [Authored(Signed = true)] private float _speed = 50;

    /// <summary>
    /// Whether the ever-turning object turns about an axis of the world, however it lies, and not about its own.
    /// </summary>
    [Authored] private bool _turnsInWorld;

    [Authored] private TimeUpdateType _updateType = TimeUpdateType.Default;

    public float Speed
    {
        get => _speed;
        set => _speed = value;
    }

    public SceneObject Root => _overrideRoot ?? Object;

    /// <summary>Turns the ever-turning object at once as far as it would turn in so many seconds.</summary>
    public void Simulate(float time) => Root.Transform.Turn(_axis * (_speed * time), _turnsInWorld);

    protected override void OnUpdate() => Simulate(TimeUtils.DeltaTime(_updateType));
}
