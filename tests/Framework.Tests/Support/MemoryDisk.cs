namespace Farmstead.Tests;

/// <summary>
/// A disk whose machine can stop after so many steps. What the game does then has no effect any more, and what was not flushed
/// is half there.
/// </summary>
internal sealed class MemoryDisk : IDisk
{
    private readonly Lock _lock = new();
    private Dictionary<string, File> _files = [];
    private Dictionary<string, File> _flushed = [];
    private Dictionary<string, byte[]>? _left;
    private int _steps;

    /// <summary>Stops the machine after this step.</summary>
    public int? LastStep { get; init; }

    /// <summary>Whether names that were given since the last flush are still there after a stop. Disks differ in that.</summary>
    public bool KeepsNames { get; init; } = true;

    public long FreeBytes { get; set; } = long.MaxValue;

    /// <summary>Whether the disk is full, so that nothing can be written.</summary>
    public bool IsFull { get; set; }

    /// <summary>Files that cannot be read at present, as when another program holds them.</summary>
    public Predicate<string> Holds { get; set; } = static _ => false;

    /// <summary>Whether nothing can be listed or read, as when a network drive does not answer.</summary>
    public bool IsSilent { get; set; }

    /// <summary>A file of somebody else, which can be deleted but not written.</summary>
    public string? Foreign { get; set; }

    public bool HasStopped => _left is not null;

    /// <summary>The disk as the next start finds it.</summary>
    public MemoryDisk Restart(int? lastStep = null, bool keepsNames = true)
    {
        var disk = new MemoryDisk { LastStep = lastStep, KeepsNames = keepsNames };
        foreach (var (name, bytes) in _left ?? Look(_files)) disk._files[name] = new File { Bytes = bytes, IsFlushed = true };
        disk._flushed = new(disk._files);
        return disk;
    }

    public IReadOnlyList<string> List()
    {
        if (IsSilent) throw new IOException("The disk does not answer.");
        lock (_lock) return [.. _files.Keys.Order(StringComparer.Ordinal)];
    }

    public byte[]? Read(string name)
    {
        if (IsSilent) throw new IOException("The disk does not answer.");
        lock (_lock)
        {
            var bytes = _files.GetValueOrDefault(name)?.Bytes;
            return bytes is null || !Holds(name) ? bytes : throw new IOException($"{name} is held.");
        }
    }

    public void Write(string name, ReadOnlySpan<byte> bytes)
    {
        if (IsFull) throw new IOException("The disk is full.");
        lock (_lock)
        {
            if (name == Foreign && _files.ContainsKey(name)) throw new UnauthorizedAccessException($"{name} belongs to somebody else.");
            if (!_files.TryGetValue(name, out var file)) _files[name] = file = new File();
            (file.Bytes, file.IsFlushed) = (bytes.ToArray(), false);
            EndStep();
        }
    }

    public void Flush(string name)
    {
        lock (_lock)
        {
            _files[name].IsFlushed = true;
            _flushed = new(_files);
            EndStep();
        }
    }

    public void Rename(string from, string to)
    {
        lock (_lock)
        {
            _files.Remove(from, out var file);
            _files[to] = file ?? throw new FileNotFoundException(from);
            EndStep();
        }
    }

    public void Delete(string name)
    {
        lock (_lock)
        {
            _files.Remove(name);
            EndStep();
        }
    }

    private static Dictionary<string, byte[]> Look(Dictionary<string, File> files) =>
        files.ToDictionary(f => f.Key, f => f.Value.IsFlushed ? f.Value.Bytes : f.Value.Bytes[..(f.Value.Bytes.Length / 2)]);

    private void EndStep()
    {
        if (++_steps == LastStep) _left = Look(KeepsNames ? _files : _flushed);
    }

    private sealed class File
    {
        public byte[] Bytes { get; set; } = [];

        public bool IsFlushed { get; set; }
    }
}
