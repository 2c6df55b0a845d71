using Farmstead.Life;

namespace Farmstead.Core;

/// <summary>Keeps its object when another scene is loaded.</summary>
public sealed class DontDestroyObject : Component
{
    protected override void OnCreated() => Object.KeepThroughScenes();
}

/// <summary>Destroys its object after some time.</summary>
public sealed class AutoDestroyObject : Component
{
    /// <summary>Seconds until the object is destroyed.</summary>
    [Authored] private float _destroyTime;

    protected override void OnStarted() => Object.Destroy(_destroyTime);
}

public enum SpaceType
{
    None = 0,
    Local = 1,
    World = 2,
}

/// <summary>Turns its object all the time.</summary>
public sealed class RotatableObject() : RefreshedComponent(EngineUpdateType.Default)
{
    /// <summary>How far an object that turns all the time turns about each axis in a second, in degrees.</summary>
    [Authored] private Vector3 _rotateVector;

    /// <summary>Whether the object turns about its own axes or those of the world.</summary>
    [Authored] private SpaceType _spaceType = SpaceType.Local;

    public void SetRotateVector(Vector3 vector) => _rotateVector = vector;

    public override void Refresh()
    {
        if (_spaceType != SpaceType.None) Transform.Turn(_rotateVector * Clock.Delta, _spaceType == SpaceType.World);
    }
}
