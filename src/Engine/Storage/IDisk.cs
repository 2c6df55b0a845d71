namespace Farmstead.Engine;

/// <summary>
/// One flat folder on a disk, as plain steps that can each be the last before a crash: written bytes are safe after a flush
/// only.
/// </summary>
public interface IDisk
{
    /// <summary>How many more bytes fit on the disk; without end where nobody can tell, as on some networks.</summary>
    long FreeBytes => long.MaxValue;

    IReadOnlyList<string> List();

    /// <summary>What a file holds; none when it does not exist.</summary>
    byte[]? Read(string name);

    /// <summary>At least so many of the first bytes of a file, as far as it has them; none when it does not exist.</summary>
    byte[]? ReadStart(string name, int count) => Read(name);

    void Write(string name, ReadOnlySpan<byte> bytes);

    void Flush(string name);

    /// <summary>The file takes the place of another one, in one step.</summary>
    void Rename(string from, string to);

    void Delete(string name);

    /// <summary>From now on nobody but the player can open this file, on disks that tell people apart.</summary>
    void Protect(string name) { }

    /// <summary>How many bytes a file has; 0 when it does not exist.</summary>
    long LengthOf(string name) => Read(name)?.Length ?? 0;

    /// <summary>Begins the file where there is none.</summary>
    void Append(string name, ReadOnlySpan<byte> bytes) => Write(name, [.. Read(name) ?? [], .. bytes]);
}

/// <summary>A folder of the machine, which is made with its first file.</summary>
public sealed class FolderDisk(string folder) : IDisk
{
    /// <summary>How often the disk tries to open a file that others hold; with the pauses, that takes a second in all.</summary>
    private const int Tries = 10;

    public long FreeBytes
    {
        get
        {
            try
            {
                return new DriveInfo(Path.GetFullPath(folder)).AvailableFreeSpace;
            }
            catch (Exception exception) when (exception is IOException or UnauthorizedAccessException or ArgumentException)
            {
                return long.MaxValue;
            }
        }
    }

    public IReadOnlyList<string> List() =>
        !Directory.Exists(folder) ? []
            : [.. Directory.EnumerateFiles(folder).Select(f => Path.GetFileName(f)).Order(StringComparer.Ordinal)];

    public byte[]? Read(string name)
    {
        var path = PathOf(name);
        byte[]? bytes = null;
        Insist(() => bytes = File.Exists(path) ? File.ReadAllBytes(path) : null);
        return bytes;
    }

    public byte[]? ReadStart(string name, int count)
    {
        var path = PathOf(name);
        byte[]? start = null;
        Insist(() =>
        {
            start = null;
            if (!File.Exists(path)) return;
            using var file = File.OpenHandle(path);
            var bytes = new byte[count];
            start = bytes[..RandomAccess.Read(file, bytes, 0)];
        });
        return start;
    }

    public void Write(string name, ReadOnlySpan<byte> bytes)
    {
        var path = PathOf(name);
        Directory.CreateDirectory(folder);
        PutFolderAside(path);
        File.WriteAllBytes(path, bytes);
    }

    public long LengthOf(string name) => new FileInfo(PathOf(name)) is { Exists: true } file ? file.Length : 0;

    public void Append(string name, ReadOnlySpan<byte> bytes)
    {
        var path = PathOf(name);
        Directory.CreateDirectory(folder);
        PutFolderAside(path);
        try
        {
            using var file = new FileStream(path, FileMode.Append, FileAccess.Write);
            file.Write(bytes);
        }
        catch (UnauthorizedAccessException) when (File.Exists(path))
        {
            // The file belongs to the administrator, who once started the game. The folder is the player's, and a copy is, too.
            this.Replace(name, [.. Read(name) ?? [], .. bytes]);
        }
    }

    public void Flush(string name)
    {
        var path = PathOf(name);
        Insist(() =>
        {
            using var file = File.OpenHandle(path, FileMode.Open, FileAccess.ReadWrite);
            RandomAccess.FlushToDisk(file);
        });
    }

    public void Rename(string from, string to)
    {
        var (source, target) = (PathOf(from), PathOf(to));
        Insist(() =>
        {
            PutFolderAside(target);
            File.Move(source, target, overwrite: true);
        });
    }

    public void Delete(string name)
    {
        var path = PathOf(name);
        if (File.Exists(path)) Insist(() => File.Delete(path));
    }

    /// <summary>Keeps other people from a file. On Windows the player's folders are private already.</summary>
    public void Protect(string name)
    {
        if (!OperatingSystem.IsWindows()) File.SetUnixFileMode(PathOf(name), UnixFileMode.UserRead | UnixFileMode.UserWrite);
    }

    /// <summary>Renames a folder that has the name of a file: it would keep that file from ever being written.</summary>
    private static void PutFolderAside(string path)
    {
        if (!Directory.Exists(path)) return;
        var aside = path + ".broken";
        for (var i = 2; Path.Exists(aside); i++) aside = $"{path}.broken{i}";
        Directory.Move(path, aside);
        Log.Warning($"{path} was a folder where a file belongs. It is kept as {aside}.");
    }

    /// <summary>
    /// Tries some work again for a moment: on Windows, virus scanners and backups hold files so that nobody else may read or
    /// replace them.
    /// </summary>
    private static void Insist(Action work)
    {
        for (var attempt = 1; ; attempt++)
        {
            try
            {
                work();
                return;
            }
            catch (Exception exception)
                when (attempt < Tries && MayPass(exception))
            {
#pragma warning disable RS0030 // a save that is lost is worse than a frame that is late
                Thread.Sleep(1 << attempt);
#pragma warning restore RS0030
            }
        }
    }

    /// <summary>Whether a failure may pass by itself. Elsewhere than on Windows, rights that are missing stay missing.</summary>
    private static bool MayPass(Exception exception) => exception is UnauthorizedAccessException
        ? OperatingSystem.IsWindows()
        : exception is IOException and not (FileNotFoundException or DirectoryNotFoundException);

    private string PathOf(string name)
    {
        if (Path.GetFileName(name) != name || name is "" or "." or "..")
            throw new ArgumentException($"\"{name}\" is not a plain file name.", nameof(name));
        return Path.Combine(folder, name);
    }
}

public static class DiskExtensions
{
    /// <summary>Writes a file as a whole or not at all, also when the machine stops in the middle.</summary>
    public static void Replace(this IDisk disk, string name, ReadOnlySpan<byte> bytes)
    {
        var draft = name + ".new";
        try
        {
            WriteDraft(disk, draft, bytes);
            disk.Flush(draft);
        }
        catch (IOException)
        {
            // On a full disk, half a draft takes the room that smaller files need.
            disk.Delete(draft);
            throw;
        }
        disk.Rename(draft, name);
    }

    /// <summary>
    /// A draft that was left when somebody else had started the game, such as the administrator, can only be deleted.
    /// </summary>
    private static void WriteDraft(IDisk disk, string draft, ReadOnlySpan<byte> bytes)
    {
        try
        {
            disk.Write(draft, bytes);
        }
        catch (UnauthorizedAccessException)
        {
            disk.Delete(draft);
            disk.Write(draft, bytes);
        }
    }

    /// <summary>As <see cref="Replace"/>, and nobody but the player can ever open the file.</summary>
    public static void ReplaceSecret(this IDisk disk, string name, ReadOnlySpan<byte> bytes)
    {
        var draft = name + ".new";
        WriteDraft(disk, draft, []);
        disk.Protect(draft);
        disk.Replace(name, bytes);
    }

    /// <summary>For a file that is to be kept, such as an old save, so that it overwrites none that was kept before.</summary>
    public static string FindFreeName(this IDisk disk, string name, string beforeNumber = "")
    {
        var taken = disk.List();
        var free = name;
        for (var i = 2; taken.Contains(free); i++) free = $"{name}{beforeNumber}{i}";
        return free;
    }

    public static bool Exists(this IDisk disk, string name) => disk.Read(name) is not null;
}
