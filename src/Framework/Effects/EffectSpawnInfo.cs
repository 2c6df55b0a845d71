using Farmstead.Core;

namespace Farmstead.Effects;

/// <summary>A particle effect and how it is played.</summary>
[Authored]
public sealed class EffectSpawnInfo
{
    /// <summary>The effect to play: a template, or one that lies in the scene and is played in its place.</summary>
    public ParticleSystem? SourceEffect { get; set; }

    /// <summary>The visual effect keeps its own size and goes along with the place where it appears.</summary>
    public bool UseSourceTransform { get; set; } = true;

    public float ScaleMultiplier { get; set; } = 1;

    public PoolType PoolType { get; set; }

    /// <summary>The group in the pool of ready objects from which the visual effect is taken.</summary>
    public OptimizedPoolTargetType OptimizedPoolTargetType { get; set; } = OptimizedPoolTargetType.Default;

    /// <summary>Whether the effect disappears by itself when its time is over.</summary>
    public bool ShouldAutoDestroy { get; set; } = true;

    /// <summary>Seconds that the effect lives; 0 means as long as particles come and live.</summary>
    public float LifeTime { get; set; } = 5;

    /// <summary>The effect's time goes on while the game stands still.</summary>
    public bool IsUnscaled { get; set; }

    /// <summary>The visual effect's own place in the drawing order; left out, it keeps that of its template.</summary>
    public SortingData? SortingData { get; set; }

    /// <summary>Raised each time before the visual effect plays.</summary>
    public event Action<SpawnedEffect>? OnSpawned;

    public void SetSortingData(SortingData data) => SortingData = data;

    public void InvokeSpawned(SpawnedEffect effect) => OnSpawned?.Invoke(effect);
}
