/*
 * Moves a pooled piece in two phases: SpreadOut throws it to a random place around its position,
 * and Push sends it to a target, at whose end DestroyObject raises the landing event and
 * SilentDestroy returns it to the pool. Each phase first stops the tweens of the one before, which
 * Run has tagged with the piece.
 */
using Farmstead.Core;

namespace Farmstead.Ui;

/// <summary>A piece that jumps out of a place and then flies to a counter.</summary>
public sealed class CustomFlyAnimationCurrencyUiElement : CurrencyAnimationUiElement
{
    /// <summary>It has landed.</summary>
    public event Action<CustomFlyAnimationCurrencyUiElement>? OnCurrencyObjectDestroyed;

    public void SpreadOut(ResourceCustomFlyAnimationSettings settings)
    {
        StopTweener();
        var way = Chance.InCircle();
        // Normalizing a zero vector would give NaN, so a draw at the very centre stays in place.
        var direction = way.Length() < 1e-5f ? Vector2.Zero : Vector2.Normalize(way);
        var place = Transform.Position + new Vector3(direction * Chance.Range(0f, settings.SpreadOutRadius), 0);
        var turn = Chance.Range(-settings.SpreadOutRotation, settings.SpreadOutRotation);
        var scale = settings.SpreadOutScaleTweenInfo;
        Run(Transform.MoveTo(place, settings.SpreadOutDuration).WithEase(settings.SpreadOutCurve));
        Run(Turn(turn, settings.SpreadOutDuration));
        Run(Transform.ScaleTo(scale.Value, scale.Duration).WithEase(scale.Curve));
    }

    public void Push(Vector3 target, ResourceCustomFlyAnimationSettings settings)
    {
        StopTweener();
        // X and Y run on separate curves, so the path can bend.
        Run(Transform.MoveTo(target, settings.PushDuration, VectorAxis.X).WithEase(settings.XTransformCurve));
        Run(Transform.MoveTo(target, settings.PushDuration, VectorAxis.Y).WithEase(settings.YTransformCurve));
        Run(Turn(settings.PushObjectRotation, settings.SpreadOutDuration));
        Run(Transform.ScaleTo(settings.PushTargetScale, settings.PushDuration).WithEase(settings.ScaleCurve)).OnComplete(DestroyObject);
    }

    public void DestroyObject()
    {
        // Cleared before the call, so a listener that ends the piece again raises no second
        // landing.
        var listeners = OnCurrencyObjectDestroyed;
        OnCurrencyObjectDestroyed = null;
        listeners?.Invoke(this);
        SilentDestroy();
    }

    /// <summary>Takes it away without a landing.</summary>
    public void SilentDestroy()
    {
        StopTweener();
        OnCurrencyObjectDestroyed = null;
        Dispose();
        PoolUtils.ReturnObject(this);
    }

    public void StopTweener() => EngineHost.Current.Tweens.Kill(this);

    /// <summary>
    /// Turns relative to the present angle: from 30, 90 degrees more ends at 120.
    /// </summary>
    private Tween Turn(float degrees, float duration) =>
        Transform.TurnTo(Transform.LocalAngles + new Vector3(0, 0, degrees), duration);

    private Tween Run(Tween tween) => tween.InRealTime().WithTag(this);
}
