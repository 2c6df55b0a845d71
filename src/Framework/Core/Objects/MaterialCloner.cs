namespace Farmstead.Core;

/// <summary>Gives an object that is drawn materials of its own, so that whoever changes them changes nothing else.</summary>
public sealed class MaterialCloner : Component
{
    [Authored(Own = true)] private Drawable _meshRenderer = null!;

    protected override void OnCreated() =>
        _meshRenderer.Materials = [.. _meshRenderer.Materials.Select(static material => material.Copy())];

    protected override void OnDestroyed()
    {
        foreach (var material in _meshRenderer.Materials) material.Destroy();
    }
}
