/*
 * Checks how services reached through a static Instance are created, announced, destroyed and
 * replaced, both plain ones and ones that are components of a scene object. The host is made anew
 * for each test and disposed after it. The small services at the end of the class record their own
 * life or provoke a special moment, and the tests read the result from their traces or from the
 * errors the host collected.
 */
using Farmstead.Services;

namespace Farmstead.Framework.Tests.Services;

[Collection(RunningGame.Name)]
public sealed class SingletonTests : IDisposable
{
    private readonly TestHost _game = new();

    public void Dispose() => _game.Dispose();

    [Fact]
    public void AServiceIsMadeOnFirstUseAndTellsWhoWaits()
    {
        var trace = new List<string>();
        // This listener has to wait for the first use of Instance, while the one added after that
        // is called within AddCreateListener itself.
        Barn.AddCreateListener(() => trace.Add("waited"));
        Assert.False(Barn.IsCreated);
        var barn = Barn.Instance;
        Barn.AddCreateListener(() => trace.Add("at once"));
        Assert.Same(barn, Barn.Instance);
        Assert.Equal(["waited", "at once"], trace);
        Assert.Equal(["initialize", "post"], barn.Trace);
        Assert.False(Barn.RemoveCreateListener(null));

        barn.DestroyInstance();
        Assert.Equal(["initialize", "post", "destroy"], barn.Trace);
        Assert.False(Barn.IsCreated);
        Assert.NotSame(barn, Barn.Instance);
    }

    [Fact]
    public void AskingForAPlainServiceWhileItIsMadeIsReported()
    {
        var impatient = Impatient.Instance;
        Assert.Same(impatient, Impatient.Instance);
        // The nested request inside Initialize leaves exactly one error, and later requests still
        // get one and the same object.
        Assert.Equal($"SINGLETON: {typeof(Impatient).FullName} already created!", Assert.Single(_game.TakeErrors()));
    }

    [Fact]
    public void AComponentServiceTakesTheObjectOfItsNameAndSurvivesItsScene()
    {
        var existing = new SceneObject(nameof(Windmill)).Add<Windmill>();
        Assert.Same(existing, Windmill.Instance);
        _game.Host.Scenes.Unload(_game.Host.Scenes.Active);
        _game.Step();
        Assert.Same(existing, Windmill.Instance);
        existing.DestroyInstance();
        Assert.False(existing.Exists());
        Assert.False(Windmill.IsCreated);
    }

    [Fact]
    public void TheNextGameBeginsWithoutTheServicesOfTheLast()
    {
        var barn = Barn.Instance;
        // The first host is still undisposed here, so it is the start of another game that clears
        // the services.
        using var next = new TestHost();
        Assert.False(Barn.IsCreated);
        Assert.NotSame(barn, Barn.Instance);
    }

    private sealed class Barn : Singleton<Barn>
    {
        public List<string> Trace { get; } = [];

        public override void Initialize() => Trace.Add("initialize");

        protected override void PostInitialize() => Trace.Add("post");

        protected override void DestroyImpl() => Trace.Add("destroy");
    }

    private sealed class Impatient : Singleton<Impatient>
    {
        /// <summary>
        /// Static and not reset, so only the first Initialize in the process asks for Instance
        /// again, which also keeps the nesting from going on without end.
        /// </summary>
        private static bool _asked;

        public override void Initialize()
        {
            if (_asked) return;
            _asked = true;
            _ = Instance;
        }
    }

    private sealed class Windmill : SingletonComponent<Windmill>;
}
