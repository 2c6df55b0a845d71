namespace Farmstead.Engine;

/// <summary>Copies object trees in depth: references inside the tree point into the copy, assets and other templates are shared.</summary>
internal static class Copier
{
    public static SceneObject Copy(SceneObject source, SceneObject? parent, (Vector3 Position, Quaternion Rotation)? pose) =>
        throw new NotImplementedException();
}
