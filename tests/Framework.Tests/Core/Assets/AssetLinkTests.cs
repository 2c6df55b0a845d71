/*
 * Tests asset links, directory deletion and the lookup of resource paths by identifier. The
 * loading tests drive a hand-answered link: a request notes a load number, and callbacks run only
 * once the test answers with that number. The path tests write a table of identifiers to the
 * game's disk first and then read names, paths and types from links. xUnit makes a new instance
 * for each test, so the trace starts empty and the game is disposed afterwards.
 */
using Farmstead.Core;

namespace Farmstead.Framework.Tests.Core;

[Collection(RunningGame.Name)]
public sealed class AssetLinkTests : IDisposable
{
    private readonly TestHost _game = new();
    private readonly List<string> _trace = [];

    public void Dispose() => _game.Dispose();

    [Fact]
    public void AllWhoAskWaitForOneLoad()
    {
        // Three callbacks and a task share load 0. Cancelling with a callback withdraws that
        // callback alone, so "left" is missing from the trace while the load itself goes on.
        var link = new SlowLink();
        Action leaving = () => _trace.Add("left");
        link.LoadAsync(() => _trace.Add("first"));
        link.LoadAsync(leaving);
        link.LoadAsync(() => _trace.Add("second"));
        link.CancelLoadAsync(leaving);
        var task = link.LoadAsyncTask();
        Assert.False(task.IsCompleted);
        link.Answer(0);
        Assert.Equal(["load 0", "first", "second"], link.Loads.Concat(_trace));
        Assert.True(task.IsCompleted);
        // The asset is now held, so the callback runs inside the call and there is no routine left
        // to wait for.
        link.LoadAsync(() => _trace.Add("at once"));
        Assert.Equal("at once", _trace[^1]);
        Assert.Null(link.LoadAsyncRoutine());
        link.Unload();
        Assert.False(link.IsLoaded);
    }

    [Fact]
    public void TheAnswerToACancelledLoadIsIgnored()
    {
        var link = new SlowLink();
        link.LoadAsync(() => _trace.Add("never"));
        // Cancelling without an argument drops the whole load. The next request gets number 1, and
        // an answer carrying the old number 0 must not reach the new callback.
        link.CancelLoadAsync();
        link.LoadAsync(() => _trace.Add("loaded"));
        link.Answer(0);
        Assert.Empty(_trace);
        link.Answer(1);
        Assert.Equal(["loaded"], _trace);
    }

    [Fact]
    public void ADeletedFolderTakesNothingElseAlong()
    {
        using var folder = new TestFolder();
        var (kept, old) = (folder.PathOf("kept"), folder.PathOf("old"));
        PathUtils.CheckDirectory(kept);
        PathUtils.CheckDirectory(Path.Combine(old, "inner"));
        File.WriteAllText(Path.Combine(kept, "note"), "");
        File.WriteAllText(Path.Combine(old, "inner", "locked"), "");
        // The read-only file and, outside Windows, the link to the kept folder are the hard cases:
        // the first must not stop the deletion, and the second must go without its target being
        // emptied. The neighbouring "old.meta" goes too.
        File.SetAttributes(Path.Combine(old, "inner", "locked"), FileAttributes.ReadOnly);
        File.WriteAllText(old + ".meta", "");
        if (!OperatingSystem.IsWindows()) Directory.CreateSymbolicLink(Path.Combine(old, "link"), kept);
        PathUtils.DeleteDirectory(old);
        Assert.Equal([kept, Path.Combine(kept, "note")], Directory.GetFileSystemEntries(folder.Path, "*", SearchOption.AllDirectories));
    }

    [Fact]
    public void IdentifiersLeadToPaths()
    {
        var (screen, config) = (new string('a', 32), new string('b', 32));
        // A line is a 32-character identifier followed directly by the path. Mixed line ends and
        // an empty line are put in to show that the reader copes with them.
        Disk.Write(GuidUtils.GuidsPath, System.Text.Encoding.UTF8.GetBytes($"{screen}Resources/Screens/Shop.prefab\r\n\n{config}Resources/Orders.jsonc\n"));
        var link = new ResourceAssetLink();
        Assert.False(link.IsResource);
        link.AssetGuid = screen;
        Assert.Equal(("Screens/Shop", "Shop", typeof(SceneObject)), (link.ResourcePath, link.Name, link.AssetType));
        Assert.Equal("Orders", new ResourceAssetLink { AssetGuid = config }.ResourcePath);

        // An identifier missing from the table still gets its callback, so waiting code goes on,
        // but the link stays unloaded and an error is logged.
        var unknown = new ResourceAssetLink { AssetGuid = new string('c', 32) };
        unknown.LoadAsync(() => _trace.Add("called all the same"));
        Assert.Equal((false, 1), (unknown.IsLoaded, _trace.Count));
        Assert.Equal(["The asset  in not Resource!!"], _game.TakeErrors());
    }

    [Fact]
    public void LinksNeedNoRoomOnTheDisk()
    {
        // The identifiers are written with the disk marked full, and the link must still find its
        // path.
        using var game = new TestHost(TestHost.GameContent, new MemoryDisk { IsFull = true });
        GuidsFile.Write(Disk, Content);
        Assert.Equal("Popups/ToastPopup", new ResourceAssetLink { AssetGuid = GuidsFile.IdOf("Popups/ToastPopup") }.ResourcePath);
    }

    private sealed class SlowLink : AssetLinkBase
    {
        public List<string> Loads { get; } = [];

        public override bool IsEmpty => false;

        /// <summary>
        /// Finishes the load of the given number, which lets a test answer late or out of turn.
        /// </summary>
        public void Answer(int loadId) => CompleteLoadAsync(loadId, new SceneObject("template"));

        protected override EngineObject? LoadAsset() => null;

        protected override void LoadAssetAsync(int loadId) => Loads.Add($"load {loadId}");

        protected override void Release(EngineObject asset) { }
    }
}
