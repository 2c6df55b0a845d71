namespace Farmstead.Tests;

/// <summary>A game whose content a test writes, file by file. It starts when it is first needed: after the files are written.</summary>
public sealed class TestContent : IDisposable
{
    private readonly string _parent = Directory.CreateTempSubdirectory("farmstead-content-").FullName;
    private TestHost? _game;

    public TestHost Game => _game ??= Start();

    public ContentStore Store => Game.Host.Content;

    private string Folder => Path.Combine(_parent, "content");

    /// <summary>Writes a file below Resources, or anywhere when its path has an ending.</summary>
    public TestContent With(string path, string text)
    {
        var file = Path.Combine(Folder, Path.HasExtension(path) ? path : $"Resources/{path}.jsonc");
        Directory.CreateDirectory(Path.GetDirectoryName(file)!);
        File.WriteAllText(file, text);
        return this;
    }

    public T Load<T>(string path) where T : class =>
        Store.Load<T>(path) ?? throw new InvalidOperationException($"{path} was not read: {string.Join('\n', Game.TakeErrors())}");

    public void Dispose()
    {
        _game?.Dispose();
        Directory.Delete(_parent, recursive: true);
    }

    private TestHost Start()
    {
        var game = new TestHost(Folder);
        GuidsFile.Write(game.Host.Disk, game.Host.Content);
        return game;
    }
}
