/*
 * Checks the three ways of reusing things: the default pool for components, the optimised pool
 * whose instances stay under a registered parent, and the pool of plain objects. Most tests fetch
 * instances from a template, return them, and look at identity to see whether the next fetch
 * reuses one or makes another. The component pools are reached through static instances, so each
 * test runs inside its own TestHost. Coin and Note are the smallest things such pools accept.
 */
using Farmstead.Core;

namespace Farmstead.Framework.Tests.Core;

[Collection(RunningGame.Name)]
public sealed class PoolTests : IDisposable
{
    /// <summary>
    /// xUnit builds the class anew for each test and each row of data, so the host is fresh every
    /// time and Dispose ends it.
    /// </summary>
    private readonly TestHost _game = new();

    public void Dispose() => _game.Dispose();

    [Fact]
    public void WhatCameBackFirstLeavesFirstAsGoodAsNew()
    {
        var template = Template("coin");
        var root = new SceneObject("level");
        var first = PoolUtils.GetFromPool(template, new Vector3(1, 2, 0), Quaternion.Identity, root);
        var second = PoolUtils.GetFromPool(template, root);
        Assert.Equal((new Vector3(1, 2, 0), root), (first.Transform.Position, first.Object.Parent));
        // The scale is spoiled on purpose: the next fetch must bring it back to one.
        first.Transform.LocalScale = new Vector3(5);
        PoolUtils.ReturnObject(first);
        PoolUtils.ReturnObject(second);
        Assert.False(first.IsRunning);
        // The old parent goes while both instances lie idle. They can be handed out below only if
        // returning them took them out from under it.
        root.Destroy();
        _game.Step();

        var other = new SceneObject("next level");
        Assert.Same(first, PoolUtils.GetFromPool(template, other));
        Assert.Equal((Vector3.One, other, true), (first.Transform.LocalScale, first.Object.Parent, first.IsRunning));
        Assert.Same(second, PoolUtils.GetFromPool(template, other));
        // Both returned instances are in use again by now, so a third has to be made.
        Assert.NotSame(first, PoolUtils.GetFromPool(template, other));
        // Given an instance instead of a template, the pool hands back that same instance,
        // although it is in use.
        Assert.Same(second, PoolUtils.GetFromPool(second, root));
    }

    [Fact]
    public void WhatLiesIdleIsDestroyedAndWhatIsInUseComesBack()
    {
        var template = Template("coin");
        var level = new SceneObject("level");
        var (idle, used) = (PoolUtils.GetFromPool(template, level), PoolUtils.GetFromPool(template, level));
        PoolUtils.ReturnObject(idle);
        DefaultPoolManager.Instance.DestroyIdle();
        Assert.Equal((false, true), (idle.Exists(), used.IsRunning));
        // Clearing the idle ones must not make the pool forget what is in use: this instance still
        // finds its way back and is handed out next.
        PoolUtils.ReturnObject(used);
        Assert.Same(used, PoolUtils.GetFromPool(template, level));
        Assert.True(PoolUtils.GetFromPool(template, level).IsRunning);
    }

    [Fact]
    public void TemplatesOfOneNameAreNotMixedUp()
    {
        var map = new SceneObject("map");
        // Two templates with equal names must keep separate stocks, so the name alone cannot be
        // the pool's key.
        var (meadow, shore) = (Template("ground"), Template("ground"));
        var instance = PoolUtils.GetFromPool(meadow, map);
        // The instance is returned through its Transform, not through the Coin it was fetched as,
        // and still reaches the right stock.
        PoolUtils.ReturnObject(instance.Transform);
        Assert.NotSame(instance, PoolUtils.GetFromPool(shore, map));
        Assert.Same(instance, PoolUtils.GetFromPool(meadow, map));
    }

    [Fact]
    public void WhatLiesInTheSceneStaysThere()
    {
        var level = new SceneObject("level");
        // Unlike the result of Template, this one has a parent in the scene. Returning what was
        // fetched through it switches it off but leaves it under level. The second round starts
        // from the switched-off state that the first one left.
        var fountain = new SceneObject("fountain", level).Add<Coin>();
        for (var i = 0; i < 2; i++)
        {
            PoolUtils.ReturnObject(PoolUtils.GetFromPool(fountain, level));
            Assert.Equal((level, false), (fountain.Object.Parent, fountain.IsRunning));
        }
    }

    /// <summary>
    /// The first Initialize sets up the idle stock, the second asks for 3 in the given way.
    /// WhenEmpty fills an empty pool to 3 but leaves a single idle instance alone. CountCheck tops
    /// 1 up to 3 and does not shrink 5. The count is taken from the children of the pool's object,
    /// where idle instances hang.
    /// </summary>
    [Theory]
    [InlineData(PoolPreloadType.WhenEmpty, 0, 3)]
    [InlineData(PoolPreloadType.WhenEmpty, 1, 1)]
    [InlineData(PoolPreloadType.CountCheck, 1, 3)]
    [InlineData(PoolPreloadType.CountCheck, 5, 5)]
    [InlineData(PoolPreloadType.None, 0, 0)]
    public void InstancesAreMadeBeforehand(PoolPreloadType type, int idle, int expected)
    {
        var template = Template("tip");
        var pool = DefaultPoolManager.Instance;
        PoolUtils.Initialize(new PoolPreloadInfo<Coin> { PoolObject = template, Config = new(PoolPreloadType.CountCheck, idle) });
        PoolUtils.Initialize(new PoolPreloadInfo<Coin> { PoolObject = template, Config = new(type, 3) });
        Assert.Equal(expected, pool.Object.Children.Count);
    }

    [Fact]
    public void OptimisedInstancesStayWithTheirParentAndWaitOutOfSight()
    {
        var bubbles = new SceneObject("bubbles");
        var far = new Vector3(1000, 0, 0);
        // The target has to be registered before the first fetch, for it supplies the parent and
        // the place where returned instances wait.
        OptimizedPoolManager.Instance.Register(new() { Type = OptimizedPoolTargetType.InGameUi, DefaultTransform = bubbles, ReturnCoordinates = far });
        var template = Template("bubble");
        var bubble = OptimizedPoolUtils.GetFromOptimizedPool(template, OptimizedPoolTargetType.InGameUi)!;
        PoolUtils.ReturnObject(bubble, PoolType.Optimized);
        Assert.Equal((bubbles, far, false), (bubble.Object.Parent, bubble.Transform.LocalPosition, bubble.IsRunning));
        Assert.Same(bubble, OptimizedPoolUtils.GetFromOptimizedPool(template, OptimizedPoolTargetType.InGameUi));
        // Fetching again must undo the move to the far coordinates.
        Assert.Equal(Vector3.Zero, bubble.Transform.Position);

        // Nothing was registered for Ui, so the fetch gives null and reports one error, which is
        // taken from the host here.
        Assert.Null(OptimizedPoolUtils.GetFromOptimizedPool(Template("unknown"), OptimizedPoolTargetType.Ui));
        Assert.Single(_game.TakeErrors());
    }

    /// <summary>
    /// Plain objects leave in the reverse order of their return, unlike the components above.
    /// Created can be compared with exactly 2 because Note is private to this class, so no other
    /// test draws on the same pool.
    /// </summary>
    [Fact]
    public void PlainObjectsThatCameBackLastLeaveFirst()
    {
        var pool = SystemObjectsPool<Note>.Instance;
        var (first, second) = (pool.GetObject(), pool.GetObject());
        pool.ReturnObject(first);
        pool.ReturnObject(second);
        Assert.False(second.IsActive);
        Assert.Same(second, pool.GetObject());
        Assert.Equal((true, 2), (second.IsActive, pool.Created));
    }

    private static Coin Template(string name) => new SceneObject(name).Add<Coin>();

    private sealed class Coin : Component;

    private sealed class Note : IPoolEntity
    {
        public bool IsActive { get; private set; }

        public void SwitchPoolObjectActivity(bool isActive) => IsActive = isActive;
    }
}
