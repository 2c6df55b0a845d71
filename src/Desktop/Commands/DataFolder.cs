/*
 * Chooses the folder that the game saves in. OfPlayer falls back to one in the local application
 * data, OfTrial to a fresh temporary one; a named folder goes through Open, which tests it.
 * Dispose deletes only the temporary folder, and not even that once Keep was called.
 */
namespace Farmstead.Desktop;

/// <summary>Where the player's files lie. A trial that names none gets an empty one, which is gone afterwards.</summary>
internal sealed class DataFolder : IDisposable
{
    private bool _isPassing;

    private DataFolder(string path) => Path = path;

    public string Path { get; }

    public static DataFolder OfPlayer(Request request) =>
        Open(request.DataFolder ?? System.IO.Path.Combine(Environment.GetFolderPath(Environment.SpecialFolder.LocalApplicationData), "FarmsteadCafe"));

    public static DataFolder OfTrial(Request request) => request.DataFolder is { } named
        ? Open(named)
        : new DataFolder(Directory.CreateTempSubdirectory("farmstead-").FullName) { _isPassing = true };

    /// <summary>Somebody will want to look into it.</summary>
    public void Keep() => _isPassing = false;

    public void Dispose()
    {
        if (_isPassing) Directory.Delete(Path, recursive: true);
    }

    private static DataFolder Open(string path)
    {
        try
        {
            Directory.CreateDirectory(path);
            // CreateDirectory also succeeds on an existing folder that is read-only, so only a
            // file really written shows that saving will work.
            var probe = System.IO.Path.Combine(path, ".probe");
            File.WriteAllBytes(probe, []);
            File.Delete(probe);
            return new DataFolder(path);
        }
        catch (Exception exception) when (exception is IOException or UnauthorizedAccessException)
        {
            throw new UsageException($"Nothing can be saved in {path}: expected --data DIR with a folder that can be written. {exception.Message}");
        }
    }
}
