/*
 * Plays effects through EffectsUtils and ScriptableEffectSpawner in a game that is stepped by
 * hand, and checks when they switch off, which instance is reused and where it appears. The
 * constructor loads one particle system that does not play by itself and makes a place to hang
 * effects on. The tests then spawn from that source, step some frames and compare instances,
 * positions or ActiveInHierarchy. The last test turns to impacts, whose repeated calls are held
 * back for a short while.
 */
using Farmstead.Core;
using Farmstead.Effects;
using Farmstead.Services;

namespace Farmstead.Framework.Tests.Effects;

[Collection(RunningGame.Name)]
public sealed class EffectTests : IDisposable
{
    private readonly TestContent _content = new TestContent()
        .With("Sparks", """{ "with": [ { "class": "ParticleSystem", "playsAtOnce": false } ] }""")
        .With("Prefabs/GameContainer", """{ "with": [ "GameContainer" ] }""");

    private readonly ParticleSystem _sparks;
    private readonly SceneObject _place;

    public EffectTests()
    {
        _content.Game.Step();
        _sparks = Content.Load<ParticleSystem>("Sparks")!;
        _place = new SceneObject("place");
    }

    public void Dispose() => _content.Dispose();

    [Fact]
    public void AnEffectComesBackOnceAndPlaysAgain()
    {
        var info = new EffectSpawnInfo { SourceEffect = _sparks, LifeTime = 1 };
        var first = EffectsUtils.Spawn(info, _place)!;
        _content.Game.Step(8);
        Assert.True(first.Effect.Object.ActiveInHierarchy);

        // An effect that is asked for in the meantime has its whole time before it once more.
        first.DestroyEffect(shouldStopEffect: false);
        // Sixteen steps after the spawn are more than a lifetime, which twelve steps use up, so
        // the effect is on only because DestroyEffect began the count again.
        _content.Game.Step(8);
        Assert.True(first.Effect.Object.ActiveInHierarchy);
        _content.Game.Step(4);
        Assert.False(first.Effect.Object.ActiveInHierarchy);

        // The effect has already come back by itself, so this is a second return. If it were kept
        // as spare twice, second and third would get the same instance.
        first.DestroyEffectImmediate(shouldStopEffect: true);
        var second = EffectsUtils.Spawn(info, _place)!;
        var third = EffectsUtils.Spawn(info, _place)!;
        Assert.Same(first.Effect, second.Effect);
        Assert.NotSame(second.Effect, third.Effect);
    }

    [Fact]
    public void AnEffectOfTheSceneThatPlaysAnewHasItsWholeTime()
    {
        var placed = _sparks.Instantiate(_place);
        var info = new EffectSpawnInfo { SourceEffect = placed, LifeTime = 1, ScaleMultiplier = 2, UseSourceTransform = false };
        EffectsUtils.Spawn(info, _place);
        _content.Game.Step(8);
        // A source that stands in the scene is played itself instead of being copied, and keeps
        // its parent and its scale of one despite ScaleMultiplier = 2.
        Assert.Same(placed, EffectsUtils.Spawn(info, _place)!.Effect);
        _content.Game.Step(8);
        Assert.True(placed.Object.ActiveInHierarchy);
        Assert.Equal((Vector3.One, _place), (placed.Transform.LocalScale, placed.Object.Parent));
        _content.Game.Step(4);
        Assert.False(placed.Object.ActiveInHierarchy);
    }

    /// <summary>Several owners share an effect, and each lets it appear somewhere else.</summary>
    [Fact]
    public void ASharedEffectAppearsWhereItIsAskedFor()
    {
        var shared = new ScriptableEffectSpawner().With("spawnInfo", new EffectSpawnInfo { SourceEffect = _sparks });
        // The place is moved off the origin so that a position taken as local would show: it would
        // end at (12, 13, 9) instead of (3, 4, 0).
        _place.Transform.Position = new Vector3(9);
        var effect = shared.Spawn(new Vector3(3, 4, 0), Quaternion.Identity, _place)!.Effect;
        Assert.Equal((new Vector3(3, 4, 0), _place), (effect.Transform.Position, effect.Object.Parent));
    }

    [Fact]
    public void AnEffectMayEndWithItsLevel()
    {
        var info = new EffectSpawnInfo { SourceEffect = _sparks, LifeTime = 0.5f };
        EffectsUtils.Spawn(info, _place);
        _place.Destroy();
        // The steps run past the lifetime of an effect that went with its parent. The next spawn
        // has to yield one that still exists, not the destroyed one.
        _content.Game.Step(10);
        Assert.True(EffectsUtils.Spawn(info, new SceneObject("elsewhere"))!.Effect.Exists());
    }

    [Fact]
    public void ABurstOfTheSameImpactIsFeltOnce()
    {
        var impact = new GameImpactInfo().With("multicall", MulticallInfo.CoinsFinishFlyIteraction);
        // An impact with a multicall kind is refused until ConfigCacheManager exists, which the
        // next line brings about.
        Assert.False(impact.Impact());
        _ = ConfigCacheManager.Instance;
        // The test has no sounds, which the log complains about.
        Assert.Contains("AudioManagerConfig", Assert.Single(_content.Game.TakeErrors()));
        Assert.True(impact.Impact());
        // One step of 0.03 seconds is too soon for the same kind of impact; 0.09 seconds after the
        // first it is let through.
        _content.Game.Step(1, 0.03);
        Assert.False(impact.Impact());
        _content.Game.Step(2, 0.03);
        Assert.True(impact.Impact());
        // Without a multicall kind nothing is held back, so two impacts in the same frame both
        // count.
        Assert.True(new GameImpactInfo().Impact() && new GameImpactInfo().Impact());
    }
}
