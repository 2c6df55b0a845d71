namespace Farmstead.Tests;

/// <summary>A game whose content a test writes, file by file. It starts when it is first needed.</summary>
internal sealed class TestContent : IDisposable
{
    private readonly string _folder = Directory.CreateTempSubdirectory("farmstead-content-").FullName;
    private TestHost? _game;

    public TestHost Game => _game ??= Start();

    /// <summary>Writes a file below Resources, or anywhere when its path has an ending.</summary>
    public TestContent With(string path, string text)
    {
        var file = Path.Combine(_folder, Path.HasExtension(path) ? path : $"Resources/{path}.jsonc");
        Directory.CreateDirectory(Path.GetDirectoryName(file)!);
        File.WriteAllText(file, text);
        return this;
    }

    public void Dispose()
    {
        _game?.Dispose();
        Directory.Delete(_folder, recursive: true);
    }

    private TestHost Start()
    {
        var game = new TestHost(_folder);
        GuidsFile.Write(game.Host.Disk, game.Host.Content);
        return game;
    }
}
