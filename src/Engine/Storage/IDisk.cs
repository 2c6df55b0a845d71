namespace Farmstead.Engine;

/// <summary>
/// One flat folder, as plain steps that can each be the last before a crash: written bytes are safe after a flush only.
/// </summary>
public interface IDisk
{
    IReadOnlyList<string> List();

    /// <summary>The file's bytes; none when it does not exist.</summary>
    byte[]? Read(string name);

    void Write(string name, ReadOnlySpan<byte> bytes);

    void Flush(string name);

    /// <summary>Puts a file in the place of another one, in one step.</summary>
    void Rename(string from, string to);

    void Delete(string name);
}

/// <summary>A folder of the machine. It exists from the start.</summary>
public sealed class FolderDisk : IDisk
{
    private readonly string _folder;

    public FolderDisk(string folder)
    {
        _folder = folder;
        Directory.CreateDirectory(folder);
    }

    public IReadOnlyList<string> List() => [.. Directory.EnumerateFiles(_folder).Select(f => Path.GetFileName(f)).Order(StringComparer.Ordinal)];

    public byte[]? Read(string name) => File.Exists(PathOf(name)) ? File.ReadAllBytes(PathOf(name)) : null;

    public void Write(string name, ReadOnlySpan<byte> bytes) => File.WriteAllBytes(PathOf(name), bytes);

    public void Flush(string name)
    {
        using var file = File.OpenHandle(PathOf(name), FileMode.Open, FileAccess.ReadWrite);
        RandomAccess.FlushToDisk(file);
    }

    public void Rename(string from, string to) => File.Move(PathOf(from), PathOf(to), overwrite: true);

    public void Delete(string name) => File.Delete(PathOf(name));

    private string PathOf(string name)
    {
        if (Path.GetFileName(name) != name || name is "" or "." or "..")
            throw new ArgumentException($"\"{name}\" is not a plain file name.", nameof(name));
        return Path.Combine(_folder, name);
    }
}

public static class DiskExtensions
{
    /// <summary>Replaces a file as a whole or not at all, also when the machine stops in the middle.</summary>
    public static void Replace(this IDisk disk, string name, ReadOnlySpan<byte> bytes)
    {
        var draft = name + ".new";
        disk.Write(draft, bytes);
        disk.Flush(draft);
        disk.Rename(draft, name);
    }

    public static bool Exists(this IDisk disk, string name) => disk.Read(name) is not null;
}
