namespace Farmstead.Saving;

/// <summary>Keeps the records in the player's data folder, always all of them at once, and lets no frame wait for it.</summary>
internal sealed class BinaryFileSaveProxy : ISaveProxy
{
    private readonly DiskQueue _queue = DiskWork;
    private readonly SaveFolder _folder = new(Disk);
    private readonly Dictionary<string, string> _texts;
    private Dictionary<string, string>? _waiting;
    private bool _isChanged = true;
    private volatile bool _hasFailed;

    public BinaryFileSaveProxy() => _texts = _folder.Read();

    public SaveType SaveType => SaveType.FileSystem;

    /// <summary>The last save is not on the disk.</summary>
    public bool HasFailed => _hasFailed;

    public void SaveInfo(string text, StovanicSaveInfo info)
    {
        if (_texts.GetValueOrDefault(info.FileName) == text) return;
        _texts[info.FileName] = text;
        _isChanged = true;
    }

    public Task SaveFinishAsync()
    {
        if (!_isChanged && !_hasFailed) return _queue.Idle;
        _isChanged = false;
        Interlocked.Exchange(ref _waiting, new Dictionary<string, string>(_texts));
        return _queue.Run(WriteWaiting);
    }

    public Task<string?> Load(StovanicSaveInfo info)
    {
        // The next journal holds it under its new name alone.
        _texts.Remove(info.OldFileName, out var old);
        return Task.FromResult(_texts.GetValueOrDefault(info.FileName) ?? old);
    }

    public Task DeleteAll() => _queue.Run(_folder.DeleteAll);

    /// <summary>Not everything in the record's text could be read, and the next save replaces it.</summary>
    public void KeepUnread(StovanicSaveInfo info, string text) =>
        _queue.Run(() => Try(() => _folder.KeepText(info.FileName, text)));

    /// <summary>The copy in the player's account is newer and takes the place of this one.</summary>
    public void KeepReplaced() => _folder.KeepReplaced();

    /// <summary>Saves that came faster than the disk are one.</summary>
    private void WriteWaiting()
    {
        if (Interlocked.Exchange(ref _waiting, null) is not { } texts) return;
        _hasFailed = !Try(() => _folder.Write(texts));
    }

    private static bool Try(Action write)
    {
        try
        {
            write();
            return true;
        }
        catch (Exception failure)
        {
            Log.Error($"{StovanicSave.Tag}Can't save. NO SPACE! {failure}");
            return false;
        }
    }
}
