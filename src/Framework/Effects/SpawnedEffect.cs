using Farmstead.Services;

namespace Farmstead.Effects;

/// <summary>
/// A visual effect that plays. The code that let it appear ends it through this object; after the end such calls do nothing.
/// </summary>
public sealed class SpawnedEffect(ParticleSystem effect, EffectSpawnInfo info)
{
    private Routine? _destroyRoutine;
    private bool _isDestroyed;

    public ParticleSystem Effect => effect;

    public ParticleContainer ParticleContainer => ParticleContainer.Of(effect);

    public EffectSpawnInfo SpawnInfo => info;

    /// <summary>Takes the visual effect away when its time is over.</summary>
    public void DestroyEffect(bool shouldStopEffect) => DestroyEffect(info.LifeTime, shouldStopEffect);

    /// <summary>Lets the effect go after so many seconds. Stopped first, its particles fly on to their end.</summary>
    public void DestroyEffect(float delay, bool shouldStopEffect)
    {
        if (_isDestroyed) return;
        if (shouldStopEffect && effect.Exists()) effect.Stop();
        DestroyWithDelay(delay);
    }

    public void DestroyEffectImmediate(bool shouldStopEffect) => DestroyEffect(-1, shouldStopEffect);

    public void DestroyWithDelay(float delay)
    {
        if (_isDestroyed) return;
        _destroyRoutine?.Stop();
        _destroyRoutine = null;
        var clock = info.IsUnscaled ? TimeUpdateType.Unscaled : TimeUpdateType.Default;
        if (delay <= 0) Finish();
        else _destroyRoutine = DelayManager.Instance.ExecuteInTime(clock, delay, Finish);
    }

    /// <summary>The same visual effect is played anew: only who plays it now ends it.</summary>
    internal void LeaveToNext()
    {
        _isDestroyed = true;
        _destroyRoutine?.Stop();
        _destroyRoutine = null;
    }

    private void Finish()
    {
        _isDestroyed = true;
        _destroyRoutine = null;
        EffectsManager.DestroyPermanently(this);
    }
}
