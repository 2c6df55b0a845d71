namespace Farmstead.Levels;

/// <summary>A thing of the level that can be switched off while it is far away from the view.</summary>
public abstract class CullingEntity : Component
{
    /// <summary>The last band of distance in which the thing is still shown; 0 is the nearest.</summary>
    [Authored] private int _maxVisibleIndex;

    /// <summary>How far the thing reaches from its middle, for telling whether it is far away.</summary>
    public abstract float Radius { get; }

    /// <summary>Tells the thing how far away from the view it is, in steps; too far away, it is switched off.</summary>
    public void SetDistanceIndex(int index) => SwitchActivity(index <= _maxVisibleIndex);

    protected abstract void SwitchActivity(bool isActive);

    protected static float RadiusOf(Drawable drawable)
    {
        var size = drawable.WorldBounds.Size;
        return Math.Max(size.X, size.Y) / 2;
    }
}

/// <summary>Takes a whole object away, with everything that it does.</summary>
public sealed class GoCullingEntity : CullingEntity
{
    /// <summary>The object to switch off. It is not the component's own one: that could not switch itself on again.</summary>
    [Authored] private SceneObject _go = null!;

    /// <summary>Whether the object reaches as far as its picture; otherwise, and without a picture, the radius says it.</summary>
    [Authored] private bool _tryGetRendererRadius = true;

    /// <summary>How far the object reaches from its middle where its picture does not say so.</summary>
    [Authored] private float _radius = 1;

    public override float Radius => _tryGetRendererRadius && _go.Get<Drawable>() is { } drawable ? RadiusOf(drawable) : _radius;

    protected override void SwitchActivity(bool isActive) => _go.Active = isActive;
}

/// <summary>A thing that is still there when it is far away, but not drawn.</summary>
public sealed class RendererCullingEntity : CullingEntity
{
    [Authored(Own = true)] private Drawable _renderer = null!;

    public override float Radius => RadiusOf(_renderer);

    protected override void SwitchActivity(bool isActive) => _renderer.Enabled = isActive;
}
