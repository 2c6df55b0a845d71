using Farmstead.Core;

namespace Farmstead.Ui;

/// <summary>Changes parts of a screen for certain shapes of the display.</summary>
public sealed class AspectRatioAdjustableUiComponent : Component
{
    /// <summary>The settings for shapes of the display, of which the first one that fits counts.</summary>
    [Authored] private List<AspectRatioSettings> _settings = [];

    protected override void OnCreated()
    {
        var fitting = _settings.Find(
            static settings => MathUtils.IsEquals(settings.AspectRatio, ScreenUtils.AspectRatio, settings.Accuracy));
        fitting?.Implementations.ForEach(static implementation => implementation.Apply());
    }
}

/// <summary>What changes in the interface's layout on displays of one shape.</summary>
[Authored]
public sealed class AspectRatioSettings
{
    /// <summary>
    /// How far the shape of the player's display may differ from the one that these changes of the layout are for.
    /// </summary>
    public float Accuracy { get; set; } = 0.1f;

    /// <summary>The longer side of the display divided by the shorter one.</summary>
    public float AspectRatio { get; set; }

    public List<AspectRatioAdjustableImplementation> Implementations { get; set; } = [];
}

/// <summary>One change to the layout for narrow or wide windows.</summary>
public abstract class AspectRatioAdjustableImplementation
{
    public abstract void Apply();
}

/// <summary>Makes an object larger or smaller by the shape of the screen.</summary>
public sealed class ScaleAspectRatioAdjustableImpl : AspectRatioAdjustableImplementation
{
    [Authored] private Transform _transform = null!;
    [Authored] private Vector3 _scale = Vector3.One;

    public override void Apply() => _transform.LocalScale = _scale;
}
