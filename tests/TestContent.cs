namespace Farmstead.Tests;

/// <summary>A game whose content a test writes, file by file. It starts when it is first needed: after the files are written.</summary>
/// <param name="disk">Holds the player's files; it outlives the game, so that the next one finds them.</param>
public sealed class TestContent(IDisk? disk = null) : IDisposable
{
    private readonly TestFolder _folder = new();
    private TestHost? _game;

    public TestHost Game => _game ??= Start();

    public ContentStore Store => Game.Host.Content;

    /// <summary>Writes a file below Resources, or anywhere when its path has an ending.</summary>
    public TestContent With(string path, string text)
    {
        _folder.Write(Path.HasExtension(path) ? $"content/{path}" : $"content/Resources/{path}.jsonc", text);
        return this;
    }

    public T Load<T>(string path) where T : class =>
        Store.Load<T>(path) ?? throw new InvalidOperationException($"{path} was not read: {string.Join('\n', Game.TakeErrors())}");

    public void Dispose()
    {
        _game?.Dispose();
        _folder.Dispose();
    }

    private TestHost Start()
    {
        var game = new TestHost(_folder.PathOf("content"), disk);
        GuidsFile.Write(game.Host.Disk, game.Host.Content);
        return game;
    }
}
