using Farmstead.Core;

namespace Farmstead.Rewards;

/// <summary>
/// A piece of a reward that jumps out of a place and then flies to a counter. In a busy level some always fly: they move by
/// themselves, since new tweens for each would leave garbage in every frame.
/// </summary>
public sealed class CustomFlyAnimationCurrencyUiElement : CurrencyAnimationUiElement
{
    /// <summary>How the piece flies; none while it lies still.</summary>
    private ResourceCustomFlyAnimationSettings? _settings;

    private bool _isPushed;
    private float _time;
    private Pose _start;
    private Pose _end;

    /// <summary>Raised when the flying money has landed.</summary>
    public event Action<CustomFlyAnimationCurrencyUiElement>? OnCurrencyObjectDestroyed;

    /// <summary>
    /// Whether this piece of a reward is the first of its flight: what was promised for the flight happens when it lands.
    /// </summary>
    public bool IsFirst { get; set; }

    public void SpreadOut(ResourceCustomFlyAnimationSettings settings)
    {
        var direction = Chance.InCircle().Direction();
        var place = Transform.Position + new Vector3(direction * Chance.Range(0f, settings.SpreadOutRadius), 0);
        var turn = Chance.Range(-settings.SpreadOutRotation, settings.SpreadOutRotation);
        Move(settings, new Pose(place, Turned(turn), settings.SpreadOutScaleTweenInfo.Value), isPushed: false);
    }

    /// <param name="delay">Seconds for which the piece of the reward still lies there before it flies.</param>
    public void Push(Vector3 target, ResourceCustomFlyAnimationSettings settings, float delay)
    {
        Move(
            settings, new Pose(target, Turned(settings.PushObjectRotation), new Vector3(settings.PushTargetScale)),
            isPushed: true);
        _time = -delay;
    }

    public void DestroyObject()
    {
        var listeners = OnCurrencyObjectDestroyed;
        OnCurrencyObjectDestroyed = null;
        listeners?.Invoke(this);
        SilentDestroy();
    }

    /// <summary>Takes the flying piece away without a landing.</summary>
    public void SilentDestroy()
    {
        StopTweener();
        OnCurrencyObjectDestroyed = null;
        Dispose();
        PoolUtils.ReturnObject(this);
    }

    public void StopTweener() => _settings = null;

    protected override void OnUpdate()
    {
        if (_settings is not { } settings) return;
        _time += Clock.UnscaledDelta;
        if (_time < 0) return;
        Transform.LocalRotation = Quaternion.Slerp(_start.Turn, _end.Turn, Ease.OutQuad.At(Share(settings.SpreadOutDuration)));
        if (_isPushed) Fly(settings);
        else Jump(settings);
    }

    private void Jump(ResourceCustomFlyAnimationSettings settings)
    {
        var growth = settings.SpreadOutScaleTweenInfo;
        Transform.Position = Mix(_start.Place, _end.Place, settings.SpreadOutCurve.Evaluate(Share(settings.SpreadOutDuration)));
        Transform.LocalScale = Mix(_start.Scale, _end.Scale, growth.Curve.Evaluate(Share(growth.Duration)));
    }

    private void Fly(ResourceCustomFlyAnimationSettings settings)
    {
        var share = Share(settings.PushDuration);
        var (across, up) = (settings.XTransformCurve.Evaluate(share), settings.YTransformCurve.Evaluate(share));
        Transform.Position = new Vector3(
            Mix(_start.Place, _end.Place, across).X, Mix(_start.Place, _end.Place, up).Y, _start.Place.Z);
        Transform.LocalScale = Mix(_start.Scale, _end.Scale, settings.ScaleCurve.Evaluate(share));
        if (share >= 1) DestroyObject();
    }

    private void Move(ResourceCustomFlyAnimationSettings settings, Pose end, bool isPushed)
    {
        (_settings, _isPushed, _time) = (settings, isPushed, 0);
        (_start, _end) = (new Pose(Transform.Position, Transform.LocalRotation, Transform.LocalScale), end);
    }

    private Quaternion Turned(float degrees) => Angles.ToRotation(Transform.LocalAngles + new Vector3(0, 0, degrees));

    private float Share(float duration) => duration <= 0 ? 1 : Math.Min(_time / duration, 1);

    /// <summary>
    /// Finds a place between two others on the way of a flying reward. Curves may lead beyond the end and back.
    /// </summary>
    private static Vector3 Mix(Vector3 from, Vector3 to, float share) => from + (to - from) * share;

    private readonly record struct Pose(Vector3 Place, Quaternion Turn, Vector3 Scale);
}
