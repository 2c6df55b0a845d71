namespace Farmstead.Trials;

/// <summary>A copy of a saved game, for trials that the game itself must not feel.</summary>
internal sealed class SavedCopy : IDisposable
{
    public SavedCopy(string folder)
    {
        foreach (var file in Directory.EnumerateFiles(folder))
            if (System.IO.Path.GetExtension(file) != ".lock") File.Copy(file, System.IO.Path.Combine(Path, System.IO.Path.GetFileName(file)));
    }

    public string Path { get; } = Directory.CreateTempSubdirectory("farmstead-trial-").FullName;

    public void Dispose() => Directory.Delete(Path, recursive: true);
}
