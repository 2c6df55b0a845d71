using Farmstead.Effects;

namespace Farmstead.Ui;

/// <summary>Lets an effect appear at the animated object at the end of the duration.</summary>
[Authored]
public sealed class EffectUiTweenSettings : OneTimePlayUiAnimationTweenSettings
{
    /// <summary>Whether the particle effect disappears when the animation is stopped.</summary>
    public bool ShouldControlEffect { get; set; }

    public override UiAnimationTweenBase TweenImplementation() => new EffectUiAnimationTween(this);
}

public sealed class EffectUiAnimationTween(EffectUiTweenSettings settings) : OneTimePlayUiAnimationTween(settings)
{
    private EffectSpawner? _spawner;
    private SpawnedEffect? _effect;

    public EffectUiTweenSettings EffectUiTweenSettings => settings;

    protected override void SetTargetImpl(SceneObject target) => _spawner = target.Get<EffectSpawner>();

    protected override void FinishPlay() => _effect = _spawner?.Spawn();

    protected override void StopImpl()
    {
        if (settings.ShouldControlEffect) _effect?.DestroyEffectImmediate(true);
        _effect = null;
    }
}

/// <summary>Plays a sound and lets the device vibrate when the animation has lasted its time.</summary>
[Authored]
public sealed class ImpactUiTweenSettings : OneTimePlayUiAnimationTweenSettings
{
    public GameImpactInfo Impact { get; set; } = new();

    public override UiAnimationTweenBase TweenImplementation() => new ImpactUiAnimationTween(this);
}

public sealed class ImpactUiAnimationTween(ImpactUiTweenSettings settings) : OneTimePlayUiAnimationTween(settings)
{
    public ImpactUiTweenSettings ImpactSettings => settings;

    protected override void FinishPlay() => settings.Impact.Impact();
}
