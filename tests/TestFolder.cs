namespace Farmstead.Tests;

/// <summary>An empty folder on the real disk. It is gone after the test, also when that fails.</summary>
public sealed class TestFolder : IDisposable
{
    public string Path { get; } = Directory.CreateTempSubdirectory("farmstead-test-").FullName;

    /// <summary>Where something in the folder lies, or would.</summary>
    public string PathOf(string name) => System.IO.Path.Combine(Path, name);

    /// <summary>Writes a file, with the folders on the way to it.</summary>
    public void Write(string name, string text)
    {
        Directory.CreateDirectory(System.IO.Path.GetDirectoryName(PathOf(name))!);
        File.WriteAllText(PathOf(name), text);
    }

    /// <summary>Copies the game's own content into it, for a test that changes a part of that.</summary>
    public void CopyGameContent()
    {
        foreach (var file in Directory.EnumerateFiles(TestHost.GameContent, "*", SearchOption.AllDirectories))
        {
            var copy = PathOf(System.IO.Path.GetRelativePath(TestHost.GameContent, file));
            Directory.CreateDirectory(System.IO.Path.GetDirectoryName(copy)!);
            File.Copy(file, copy);
        }
    }

    public void Dispose() => Directory.Delete(Path, recursive: true);
}
