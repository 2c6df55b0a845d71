/*
 * Animates the colour of one component on the target. Each settings class creates its own tween,
 * which only fixes the component type, Graphic or Picture; DrawableColorTween finds that component
 * and gives the base class access to its colour.
 */
namespace Farmstead.Ui;

/// <summary>Colours a picture or text of the interface.</summary>
[Authored]
public sealed class ColorUiTweenSettings : ColoredTweenSettingsBase
{
    public override UiAnimationTweenBase TweenImplementation() => new ColorUiAnimationTween(this);
}

public sealed class ColorUiAnimationTween(ColorUiTweenSettings settings) : DrawableColorTween<Graphic>(settings);

/// <summary>Colours a picture of the level.</summary>
[Authored]
public sealed class SpriteRendererUiTweenSettings : ColoredTweenSettingsBase
{
    public override UiAnimationTweenBase TweenImplementation() => new SpriteRendererUiAnimationTween(this);
}

public sealed class SpriteRendererUiAnimationTween(SpriteRendererUiTweenSettings settings)
    : DrawableColorTween<Picture>(settings);

public abstract class DrawableColorTween<T>(ColoredTweenSettingsBase settings) : ColoredTweenBase(settings) where T : Drawable
{
    private T? _painted;

    /// <summary>
    /// Stays false until SetTargetImpl has found a component of type T; GetColor and SetColor rely
    /// on it being found.
    /// </summary>
    protected override bool IsBound => _painted is not null;

    protected override void SetTargetImpl(SceneObject target) => _painted = target.Get<T>();

    protected override Color GetColor() => _painted!.Color;

    protected override void SetColor(Color color) => _painted!.Color = color;
}
