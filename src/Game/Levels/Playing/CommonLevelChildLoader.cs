namespace Farmstead.Levels;

/// <summary>An object that a level puts into the scene when it begins.</summary>
public abstract class CommonChildPrefabInfo
{
    [Authored] public ChildPrefabEntity? Prefab { get; set; }

    /// <summary>The object in which the new one is put; left out, it becomes a root object.</summary>
    [Authored] public SceneObject? Parent { get; set; }

    /// <summary>Where the object stands in the world.</summary>
    [Authored] public Vector3 Position { get; set; }

    /// <summary>How the object is turned, in degrees about each axis.</summary>
    [Authored] public Vector3 Rotation { get; set; }

    [Authored] public Vector3 LocalScale { get; set; } = Vector3.One;
}

public sealed class DefaultChildPrefabInfo : CommonChildPrefabInfo;

/// <summary>The root object of a template that is copied into a level, where the level wants it.</summary>
public class ChildPrefabEntity : Component
{
    public virtual void Load(CommonChildPrefabInfo info)
    {
        Transform.Position = info.Position;
        Transform.WorldAngles = info.Rotation;
        Transform.LocalScale = info.LocalScale;
    }
}

/// <summary>Puts copies of further object templates into a level when the level is set up.</summary>
public sealed class CommonLevelChildLoader : Component
{
    [Authored] private List<CommonChildPrefabInfo> _childPrefabInfos = [];

    private bool _isLoaded;

    public void Load()
    {
        if (_isLoaded) return;
        for (var i = 0; i < _childPrefabInfos.Count; i++)
        {
            var info = _childPrefabInfos[i];
            if (info.Prefab.Exists()) info.Prefab.Instantiate(info.Parent).Load(info);
            else Log.Error(FormattableString.Invariant($"<color=red>Prefab lose index:{i}</color>"));
        }
        _isLoaded = true;
    }
}
