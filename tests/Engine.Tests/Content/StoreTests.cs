/*
 * Tests how the content store hands out assets: shared instances, delayed loads, scenes read
 * ahead, released templates and the written map of identifiers. Each test builds a small
 * TestContent from paths and JSON texts, acts on its store or its game, and disposes it at the
 * end. Loads of scenes and delayed loads take effect when the game steps a frame, so the number of
 * Step calls is part of what is tested.
 */
using System.Runtime.CompilerServices;
using System.Security.Cryptography;
using System.Text;

namespace Farmstead.Engine.Tests.Content;

/// <summary>
/// Shares its collection with TemplateTests, so xUnit does not run the two classes in parallel.
/// Asking finds the store through Ambient and not through a reference it was given.
/// </summary>
[Collection(RunningGame.Name)]
public sealed class StoreTests
{
    [Fact]
    public void AssetsReferToEachOtherInCirclesAndExistOnce()
    {
        using var content = new TestContent()
            .With("Crates/Red", """{ "class": "Crate", "price": 1, "next": "@./Blue", "all": ["@Crates/*"], "model": "@Stall" }""")
            .With("Crates/Blue", """{ "class": "BigCrate", "price": 2, "next": "@./Red" }""")
            .With("Crates/Rack", "{ }")
            .With("Stall", """{ "with": [{ "class": "Board", "crate": "@Crates/Red" }] }""");
        var red = content.Load<Crate>("Crates/Red");
        var blue = content.Load<Crate>("Crates/Blue");
        Assert.Equal((blue, red, 2), (red.Next, blue.Next, red.NextPrice));
        // The pattern gives Blue before Red, though Red is the one asking, and leaves out Rack,
        // which names no class and so is no Crate.
        Assert.Equal([blue, red], red.All);
        Assert.Equal(("Red", "Crates/Red"), (red.Name, red.AssetPath));
        Assert.Same(red, red.Model!.Get<Board>()!.Crate);
        Assert.Same(red.Model.Get<Board>(), content.Load<Board>("Stall"));
        // A path that holds another kind of asset gives null here, not an exception.
        Assert.Null(content.Store.Load<SceneObject>("Crates/Red"));
    }

    [Fact]
    public async Task ALaterLoadArrivesInALaterFrame()
    {
        using var content = new TestContent().With("Crate", """{ "class": "Crate" }""").With("Scenes/1-Main.jsonc", """[{ "with": ["StoreTests.Asking"] }]""");
        content.Game.Host.Scenes.Load(1);
        content.Game.Step();
        var asking = content.Game.Host.Scenes.FindAll<Asking>()[0];
        // The first step created the component, whose OnCreated asked for the crate; the answer
        // must not arrive within that same frame.
        Assert.False(asking.Crate.IsCompleted);
        content.Game.Step();
        Assert.True(asking.Crate.IsCompleted);
        Assert.Same(content.Load<Crate>("Crate"), await asking.Crate);
    }

    [Fact]
    public void TheFirstSceneCanBeReadAheadAndEveryLoadMakesItAnew()
    {
        using var content = new TestContent().With("Scenes/3-Main.jsonc", """[{ "name": "farm" }, { "with": [{ "class": "Board", "target": "#farm" }] }]""");
        var game = content.Game.Host;
        content.Store.Prepare(game.Disk, 3);
        var first = Load();
        var second = Load();
        Assert.Equal(("Main", 2), (game.Scenes.Active.Name, game.Scenes.Active.Roots.Count));
        Assert.Equal("farm", second.Target!.Name);
        Assert.NotSame(first.Target, second.Target);
        // The second load replaced the scene, so the first farm must be gone and not merely be
        // another object.
        Assert.False(first.Target.Exists());

        Board Load()
        {
            game.Scenes.Load(3);
            content.Game.Step();
            // Single throws if a board of the former scene can still be found.
            return game.Scenes.FindAll<Board>().Single();
        }
    }

    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void AReleasedTemplateIsReadAgainOnceNobodyHoldsIt(bool withAllOthers)
    {
        using var content = new TestContent().With("Stall", "{ }");
        var old = LoadAndRelease(content.Store, withAllOthers);
        GC.Collect();
        // The store may no longer hold the template after its release, or the collection could not
        // have freed it.
        Assert.False(old.TryGetTarget(out _));

        var held = content.Load<SceneObject>("Stall");
        Release(content.Store, held, withAllOthers);
        // As held is still in use here, the release must not lead to a second instance beside it.
        Assert.Same(held, content.Load<SceneObject>("Stall"));
    }

    /// <summary>
    /// Must not be inlined: the local reference could then live on in the caller's frame and keep
    /// the template from being collected.
    /// </summary>
    [MethodImpl(MethodImplOptions.NoInlining)]
    private static WeakReference<SceneObject> LoadAndRelease(ContentStore store, bool withAllOthers)
    {
        var stall = store.Load<SceneObject>("Stall")!;
        Release(store, stall, withAllOthers);
        return new WeakReference<SceneObject>(stall);
    }

    private static void Release(ContentStore store, SceneObject template, bool withAllOthers)
    {
        if (withAllOthers) store.ReleaseTemplates();
        else store.Release(template);
    }

    [Fact]
    public void TheMapOfIdentifiersNamesEveryAsset()
    {
        using var content = new TestContent().With("Levels/Meadow", "{ }").With("Crates", """{ "each": { "class": "Crate" }, "assets": { "Red": {} } }""");
        GuidsFile.Write(content.Game.Host.Disk, content.Store);
        var lines = Encoding.UTF8.GetString(content.Game.Host.Disk.Read("guids")!).Split(Environment.NewLine, StringSplitOptions.RemoveEmptyEntries);
        Assert.Equal([Line("Crates/Red", ".asset"), Line("Levels/Meadow", ".prefab")], lines[..^1]);

        // The next start mends a flipped bit: else the game would look for an asset that does not exist.
        var whole = content.Game.Host.Disk.Read("guids")!;
        byte[] flipped = [.. whole];
        // Byte 5 lies within the first line's 32 hexadecimal digits. Flipping its lowest bit turns
        // a 4 into a 5, for example, and leaves the length unchanged, so comparing lengths would
        // not reveal it.
        flipped[5] ^= 1;
        content.Game.Host.Disk.Replace("guids", flipped);
        GuidsFile.Write(content.Game.Host.Disk, content.Store);
        Assert.Equal(whole, content.Game.Host.Disk.Read("guids"));

        static string Line(string path, string ending) =>
            $"{Convert.ToHexStringLower(MD5.HashData(Encoding.UTF8.GetBytes(path)))}content/Resources/{path}{ending}";
    }

    public sealed class Asking : Component
    {
        public Task<object?> Crate { get; private set; } = null!;

        protected internal override void OnCreated() => Crate = Ambient.Content.LoadLater("Crate", typeof(Crate));
    }
}
