using Farmstead.Core;
using Farmstead.Life;
using Farmstead.Services;

namespace Farmstead.Effects;

/// <summary>Lets effects appear and takes them back.</summary>
public sealed class EffectsManager : Singleton<EffectsManager>
{
    /// <summary>The object below which all effects are put that do not go along with anybody.</summary>
    public static SceneObject DefaultTransform =>
        GameContainer.Instance.DefaultSpawnObjectsRoot ?? DefaultPoolManager.Instance.Object;

    /// <summary>Plays a visual effect at a place; nothing when there is none to play.</summary>
    public SpawnedEffect? PlayEffect(EffectSpawnInfo info, SceneObject place)
    {
        if (info.SourceEffect is not { } source || !source.Exists()) return null;
        var effect = Take(source, info, place);
        var spawned = new SpawnedEffect(effect, info);
        if (effect == source) TakeOver(spawned);
        effect.Object.Active = true;
        effect.Clear();
        info.InvokeSpawned(spawned);
        effect.Play();
        // An effect that lies in the scene has its size and place there already.
        if (effect != source) Scale(effect, source, info);
        if (info.SortingData is { } sorting) spawned.ParticleContainer.ApplySorting(sorting);
        // A visual effect goes back to its pool only after a while, never at once: otherwise it would play on in the pool.
        var lifeTime = info.LifeTime > 0 ? info.LifeTime : Math.Max(effect.Duration, 0.01f);
        if (info.ShouldAutoDestroy) spawned.DestroyWithDelay(lifeTime);
        return spawned;
    }

    /// <summary>Gives a visual effect back to its pool. It may have been destroyed together with its level.</summary>
    internal static void DestroyPermanently(SpawnedEffect spawned)
    {
        if (spawned.Effect.Exists()) PoolUtils.ReturnObject(spawned.Effect, spawned.SpawnInfo.PoolType);
    }

    /// <summary>
    /// An effect that lies in the scene is played itself, and may still play from before: that end must not cut this time short.
    /// </summary>
    private static void TakeOver(SpawnedEffect spawned)
    {
        spawned.ParticleContainer.Played?.LeaveToNext();
        spawned.ParticleContainer.Played = spawned;
    }

    private static ParticleSystem Take(ParticleSystem source, EffectSpawnInfo info, SceneObject place)
    {
        var isTemplate = source.Object.Parent is null;
        var at = isTemplate ? place.Transform : source.Transform;
        var pooled = info.PoolType == PoolType.Optimized
            ? OptimizedPoolUtils.GetFromOptimizedPool(source, at.Position, at.Rotation, info.OptimizedPoolTargetType)
            : null;
        return pooled ?? PoolUtils.GetFromPool(source, at.Position, at.Rotation, isTemplate ? place : source.Object.Parent);
    }

    private static void Scale(ParticleSystem effect, ParticleSystem source, EffectSpawnInfo info)
    {
        if (info.UseSourceTransform || info.PoolType == PoolType.Optimized)
        {
            effect.Transform.LocalScale = source.Transform.LocalScale * info.ScaleMultiplier;
            return;
        }
        // An effect may come from a canvas of the level, where everything is small: it moves out before it gets its size.
        effect.Object.SetParent(DefaultTransform);
        effect.Transform.LocalScale = source.Transform.WorldScale * info.ScaleMultiplier;
    }
}

public static class EffectsUtils
{
    public static SpawnedEffect? Spawn(EffectSpawnInfo info, SceneObject place) =>
        EffectsManager.Instance.PlayEffect(info, place);
}
