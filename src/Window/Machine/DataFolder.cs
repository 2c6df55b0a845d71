using System.Globalization;
using Farmstead.Saving;

namespace Farmstead.Window;

/// <summary>
/// The folder where the player's files lie. A test run that names no folder gets an empty one, which is deleted afterwards.
/// </summary>
public sealed class DataFolder : IDisposable
{
    /// <summary>How Windows, Linux and macOS say that another program holds a file.</summary>
    private static readonly int[] HeldByAnother = [unchecked((int)0x80070020), 11, 35];

    // The lock on the data folder is held as long as the game runs: of two games in one folder, the last one closed would undo
    // what the other has saved.
    private readonly FileStream? _lock;
    private bool _isPassing;

    private DataFolder(string path, FileStream? held = null) => (Path, _lock) = (path, held);

    public string Path { get; }

    // The system must not check whether the player's data folder exists: a new account may not have it yet, and an empty path
    // would mean the folder where the program was started.
    private static string MainPath => System.IO.Path.Combine(
        Environment.GetFolderPath(Environment.SpecialFolder.LocalApplicationData, Environment.SpecialFolderOption.DoNotVerify),
        "FarmsteadCafe");

    public static DataFolder OfPlayer(StartRequest request) => Open(request.DataFolder ?? MainPath);

    public static DataFolder OfTrial(StartRequest request) => request.DataFolder is { } named
        ? Open(named)
        : new DataFolder(Directory.CreateTempSubdirectory("farmstead-").FullName) { _isPassing = true };

    /// <summary>Keeps the data folder of a test game, since somebody will want to look into it.</summary>
    public void Keep() => _isPassing = false;

    public void Dispose()
    {
        _lock?.Dispose();
        if (_isPassing) Directory.Delete(Path, recursive: true);
    }

    private static DataFolder Open(string path)
    {
        try
        {
            Directory.CreateDirectory(path);
            var held = Lock(System.IO.Path.Combine(path, ".lock"));
            if (!IsClosed(path))
            {
                PutForeignAside(path);
                return new DataFolder(path, held);
            }
            held.Dispose();
        }
        catch (IOException held) when (HeldByAnother.Contains(held.HResult))
        {
            throw new CannotStartException("Farmstead Café is already running.");
        }
        catch (Exception exception) when (exception is IOException or UnauthorizedAccessException)
        {
            throw new CannotStartException($"Farmstead Café cannot save in {path}, so it does not start. {exception.Message}");
        }
        throw new CannotStartException($"Farmstead Café may not read the farm in {path}, so it does not begin a new one.");
    }

    private static FileStream Lock(string file)
    {
        // A backup program may leave a folder where the game has a file.
        if (Directory.Exists(file)) PutAside(file);
        try
        {
            return new FileStream(file, FileMode.Create, FileAccess.Write, FileShare.None);
        }
        catch (UnauthorizedAccessException) when (File.Exists(file))
        {
            // The game was once started as administrator. The lock is only in the way unless that game still runs.
            if (!IsForbidden(file)) new FileStream(file, FileMode.Open, FileAccess.Read, FileShare.None).Dispose();
            File.Delete(file);
            return new FileStream(file, FileMode.Create, FileAccess.Write, FileShare.None);
        }
    }

    /// <summary>
    /// Renames folders that the administrator has made, who once started the game: they would take no pictures and no log of the
    /// player. New ones replace them.
    /// </summary>
    private static void PutForeignAside(string path)
    {
        // The names of folders that were put aside have an ending.
        foreach (var folder in Directory.GetDirectories(path).Where(static folder => !System.IO.Path.HasExtension(folder)))
        {
            try
            {
                if (!TakesFiles(folder)) PutAside(folder);
            }
            catch (Exception exception) when (exception is IOException or UnauthorizedAccessException)
            {
                // The farm can be played without kept pictures and without a log.
            }
        }
    }

    private static void PutAside(string folder)
    {
        var now = TimeProvider.System.GetLocalNow();
        Directory.Move(folder, string.Create(CultureInfo.InvariantCulture, $"{folder}.{now:yyyyMMdd-HHmmss}"));
    }

    private static bool TakesFiles(string folder)
    {
        try
        {
            var trial = System.IO.Path.Combine(folder, System.IO.Path.GetRandomFileName());
            new FileStream(trial, FileMode.CreateNew, FileAccess.Write, FileShare.None, 1, FileOptions.DeleteOnClose).Dispose();
            return true;
        }
        catch (UnauthorizedAccessException)
        {
            return false;
        }
    }

    /// <summary>
    /// The folder holds a farm that cannot be opened, as after a backup that was restored by somebody else. The save journal
    /// holds all of it; without one, each record counts.
    /// </summary>
    private static bool IsClosed(string path)
    {
        var journal = System.IO.Path.Combine(path, StovanicSaveInfo.JournalName);
        return File.Exists(journal) ? IsForbidden(journal)
            : Array.Exists(Directory.GetFiles(path, "*" + StovanicSaveInfo.FileExt), IsForbidden);
    }

    private static bool IsForbidden(string file)
    {
        try
        {
            File.OpenRead(file).Dispose();
            return false;
        }
        catch (UnauthorizedAccessException)
        {
            return true;
        }
        catch (IOException)
        {
            return false;
        }
    }
}
