/*
 * Animates one named material value of a drawn object: a colour, a number, a vector or a picture.
 * Each settings class creates its matching tween, which shares the settings object and reads its
 * start and end values from it. Setting a target resolves the parameter name to an id and builds
 * the property block helper; the typed tweens read and write through these two, so a target with a
 * Drawable has to be set before any value is touched. Colours, numbers and vectors run gradually
 * to their goal, while a picture is swapped once the time is over.
 */
using Farmstead.Core;

namespace Farmstead.Ui;

/// <summary>Changes one value of a thing's look, such as its tint "_Color" or its "_Flash".</summary>
[Authored]
public abstract class ShaderUiTweenSettingsBase : UiTweenSettings
{
    /// <summary>The name of the shader value by which the animation changes how an object looks.</summary>
    public string ParameterName { get; set; } = "";

    /// <summary>Which of the materials of a drawn object the animation changes.</summary>
    public int MaterialIndex { get; set; }
}

/// <summary>
/// The constructor arguments are only defaults from the concrete class; both ends can be replaced
/// later, and the tween looks them up each time it is asked for a goal.
/// </summary>
[Authored]
public abstract class ShaderUiTweenSettings<T>(T startValue, T endValue) : ShaderUiTweenSettingsBase
{
    public T StartValue { get; set; } = startValue;

    public T EndValue { get; set; } = endValue;
}

/// <summary>
/// Leaves reading, writing and starting to the subclasses, because the helper has a separate pair
/// of methods for each kind of value.
/// </summary>
public abstract class ShaderUiAnimationTweenBase<T>(ShaderUiTweenSettings<T> settings) : ValueUiAnimationTween<T>(settings)
{
    public ShaderUiTweenSettings<T> ShaderSettings => settings;

    /// <summary>
    /// Turns false again when a later target has no Drawable. The typed GetValue and SetValue
    /// dereference the helper unchecked, so they may run only while this is true.
    /// </summary>
    protected override bool IsBound => PropertyBlockHelper is not null;

    protected MaterialPropertyBlockHelper? PropertyBlockHelper { get; private set; }

    protected int ShaderParamId { get; private set; }

    protected override void SetTargetImpl(SceneObject target)
    {
        // Name and material index are read only here: changing either in the settings takes effect
        // when a target is set again.
        ShaderParamId = DrawValues.IdOf(settings.ParameterName);
        var painted = target.Get<Drawable>();
        // Without a Drawable the helper is cleared, so that the tween does not keep painting the
        // previous target.
        PropertyBlockHelper = painted is null ? null : new MaterialPropertyBlockHelper(painted, settings.MaterialIndex);
    }

    /// <summary>
    /// Only Start leads to the start value; None, like Target, yields the end value, which is 1
    /// with the float defaults.
    /// </summary>
    protected override T GetTargetValueByType(AnimationTargetValueType targetValueType) =>
        targetValueType == AnimationTargetValueType.Start ? settings.StartValue : settings.EndValue;
}

[Authored]
public sealed class ColorShaderUiTweenSettings() : ShaderUiTweenSettings<Color>(Color.White, Color.White)
{
    public override UiAnimationTweenBase TweenImplementation() => new ColorShaderUiAnimationTween(this);
}

public sealed class ColorShaderUiAnimationTween(ColorShaderUiTweenSettings settings) : ShaderUiAnimationTweenBase<Color>(settings)
{
    protected override Color GetValue() => PropertyBlockHelper!.GetColor(ShaderParamId);

    protected override void SetValue(Color value) => PropertyBlockHelper!.SetColor(ShaderParamId, value);

    /// <summary>
    /// The tween is given GetValue instead of a start value, so StartValue serves only as the goal
    /// of a play towards Start.
    /// </summary>
    protected override Tween StartTween(Color targetValue, float duration) => Tween.To(GetValue, SetValue, targetValue, duration);
}

[Authored]
public sealed class FloatShaderUiTweenSettings() : ShaderUiTweenSettings<float>(0, 1)
{
    public override UiAnimationTweenBase TweenImplementation() => new FloatShaderUiAnimationTween(this);
}

public sealed class FloatShaderUiAnimationTween(FloatShaderUiTweenSettings settings) : ShaderUiAnimationTweenBase<float>(settings)
{
    protected override float GetValue() => PropertyBlockHelper!.GetFloat(ShaderParamId);

    protected override void SetValue(float value) => PropertyBlockHelper!.SetFloat(ShaderParamId, value);

    protected override Tween StartTween(float targetValue, float duration) => Tween.To(GetValue, SetValue, targetValue, duration);
}

/// <summary>
/// No whole number lies between the defaults 0 and 1, so visible steps in between need ends further
/// apart.
/// </summary>
[Authored]
public sealed class IntShaderUiTweenSettings() : ShaderUiTweenSettings<int>(0, 1)
{
    public override UiAnimationTweenBase TweenImplementation() => new IntShaderUiAnimationTween(this);
}

public sealed class IntShaderUiAnimationTween(IntShaderUiTweenSettings settings) : ShaderUiAnimationTweenBase<int>(settings)
{
    protected override int GetValue() => PropertyBlockHelper!.GetInt(ShaderParamId);

    protected override void SetValue(int value) => PropertyBlockHelper!.SetInt(ShaderParamId, value);

    protected override Tween StartTween(int targetValue, float duration) => Tween.To(GetValue, SetValue, targetValue, duration);
}

[Authored]
public sealed class VectorShaderUiTweenSettings() : ShaderUiTweenSettings<Vector4>(Vector4.Zero, Vector4.One)
{
    public override UiAnimationTweenBase TweenImplementation() => new VectorShaderUiAnimationTween(this);
}

public sealed class VectorShaderUiAnimationTween(VectorShaderUiTweenSettings settings)
    : ShaderUiAnimationTweenBase<Vector4>(settings)
{
    protected override Vector4 GetValue() => PropertyBlockHelper!.GetVector(ShaderParamId);

    protected override void SetValue(Vector4 value) => PropertyBlockHelper!.SetVector(ShaderParamId, value);

    protected override Tween StartTween(Vector4 targetValue, float duration) =>
        Tween.To(GetValue, SetValue, targetValue, duration);
}

/// <summary>An animation that replaces one picture by another when its time is over.</summary>
[Authored]
public sealed class TextureShaderUiTweenSettings() : ShaderUiTweenSettings<Sprite?>(null, null)
{
    public override UiAnimationTweenBase TweenImplementation() => new TextureShaderUiAnimationTween(this);
}

public sealed class TextureShaderUiAnimationTween(TextureShaderUiTweenSettings settings)
    : ShaderUiAnimationTweenBase<Sprite?>(settings)
{
    protected override Sprite? GetValue() => PropertyBlockHelper!.GetTexture(ShaderParamId);

    protected override void SetValue(Sprite? value) => PropertyBlockHelper!.SetTexture(ShaderParamId, value);

    /// <summary>
    /// Pictures have no values in between, so the old one stays for the whole duration. The goal is
    /// fixed when the wait begins; changing the settings meanwhile does not alter it.
    /// </summary>
    protected override Tween StartTween(Sprite? targetValue, float duration) => Tween.Wait(duration, () => SetValue(targetValue));
}
