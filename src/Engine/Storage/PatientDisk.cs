namespace Farmstead.Engine;

/// <summary>
/// A folder that may hang, such as one on a network drive whose server is gone. A step that takes too long fails, and so do all
/// others until it has ended after all.
/// </summary>
public sealed class PatientDisk(IDisk disk, TimeSpan patience) : IDisk
{
    private volatile Task _last = Task.CompletedTask;

    public IReadOnlyList<string> List() => Await(disk.List);

    public byte[]? Read(string name) => Await(() => disk.Read(name));

    public void Write(string name, ReadOnlySpan<byte> bytes)
    {
        var copy = bytes.ToArray();
        Await(() => disk.Write(name, copy));
    }

    public void Flush(string name) => Await(() => disk.Flush(name));

    public void Rename(string from, string to) => Await(() => disk.Rename(from, to));

    public void Delete(string name) => Await(() => disk.Delete(name));

    public void Protect(string name) => Await(() => disk.Protect(name));

    private void Await(Action step) => Await(() =>
    {
        step();
        return true;
    });

    private T Await<T>(Func<T> step)
    {
        if (!_last.IsCompleted) throw new IOException("The folder still does not answer.");
        var work = Task.Run(step);
        if (Task.WhenAny(work).Wait(patience)) return work.GetAwaiter().GetResult();
        _last = Task.WhenAny(work);
        throw new IOException("The folder does not answer.");
    }
}
