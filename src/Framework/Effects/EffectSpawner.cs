using Farmstead.Core;

namespace Farmstead.Effects;

/// <summary>Lets an effect, such as flying sparks, appear where its own object is.</summary>
public sealed class EffectSpawner : Component
{
    [Authored] private EffectSpawnInfo _info = new();

    /// <summary>Visual effects that are made in advance, before the first one is needed.</summary>
    [Authored] public PoolPreloadInfo<ParticleSystem> PoolPreloadInfo { get; private set; } = new();

    public EffectSpawnInfo Info
    {
        get => _info;
        set => _info = value;
    }

    public SpawnedEffect? Spawn() => EffectsUtils.Spawn(_info, Object);

    public void SpawnVoid() => Spawn();

    protected override void OnCreated()
    {
        // An effect that lies in the scene stays hidden until it is played.
        if (_info.SourceEffect is { Object.Parent: not null } placed) placed.Object.Active = false;
        if (_info.SourceEffect is null || PoolPreloadInfo.Config.PreloadType == PoolPreloadType.None) return;
        _info.SourceEffect = PoolPreloadInfo.PoolObject;
        PoolUtils.Initialize(PoolPreloadInfo);
    }
}

/// <summary>A particle effect that is described once and used by several owners.</summary>
public sealed class ScriptableEffectSpawner : ConfigAsset
{
    [Authored] public EffectSpawnInfo SpawnInfo { get; private set; } = new();

    public SpawnedEffect? Spawn(Vector3 position, Quaternion rotation, SceneObject? parent = null)
    {
        if (EffectsUtils.Spawn(SpawnInfo, parent ?? EffectsManager.DefaultTransform) is not { } spawned) return null;
        spawned.Effect.Transform.Position = position;
        spawned.Effect.Transform.Rotation = rotation;
        return spawned;
    }
}
