namespace Farmstead.Saving;

/// <summary>Keeps the records in the player's data folder, always all of them at once, and lets no frame wait for it.</summary>
internal sealed class BinaryFileSaveProxy : ISaveProxy
{
    private readonly SaveNoticeBoard _notices;
    private readonly DiskQueue _queue = DiskWork;
    private readonly SaveFolder _folder;
    private readonly Dictionary<string, string> _texts;
    private Dictionary<string, string>? _waiting;
    private bool _isChanged = true;
    private volatile bool _hasFailed;

    private BinaryFileSaveProxy(SaveNoticeBoard notices, SaveFolder folder, Dictionary<string, string> texts) =>
        (_notices, _folder, _texts) = (notices, folder, texts);

    /// <summary>Some of the player's files could not be read, or were those of an earlier save.</summary>
    public bool HasLost => _notices.Has(SaveNotices.Lost) || _notices.Has(SaveNotices.PartlyOlder);

    /// <summary>Whether nobody has played on this machine yet.</summary>
    public bool IsEmpty => _texts.Count == 0;

    public SaveType SaveType => SaveType.FileSystem;

    /// <summary>The last save did not reach the disk.</summary>
    public bool HasFailed => _hasFailed;

    /// <summary>Reads all records. Only when the disk fails does the start wait for them, in frames that go on.</summary>
    public static async Task<BinaryFileSaveProxy> Open(SaveNoticeBoard notices)
    {
        var folder = new SaveFolder(Disk, notices);
        Try(() => folder.KeepMended());
        if (folder.Open()) return new BinaryFileSaveProxy(notices, folder, folder.Read());
        Dictionary<string, string> texts = [];
        await DiskWork.RunOrFail(() =>
        {
            folder.OpenPatiently();
            texts = folder.Read();
        });
        return new BinaryFileSaveProxy(notices, folder, texts);
    }

    /// <summary>
    /// Notes which records have no file although this version has saved them all. Where a whole journal lacks some, they are
    /// newer than it.
    /// </summary>
    public void NoteMissing(IEnumerable<StovanicSaveInfo> infos)
    {
        if (_folder.IsPieced && !infos.All(info => _texts.ContainsKey(info.FileName)))
            _notices.Add(SaveNotices.Lost);
    }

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

    public Task<string?> Load(StovanicSaveInfo info) => Task.FromResult(_texts.GetValueOrDefault(info.FileName));

    public Task DeleteAll() => _queue.RunOrFail(_folder.RemoveFiles);

    /// <summary>Keeps the record's text when not everything in it could be read, since the next save replaces it.</summary>
    public void KeepUnread(StovanicSaveInfo info, string text)
    {
        _notices.Add(SaveNotices.Lost);
        _queue.Run(() => _folder.KeepText(info.FileName, text));
    }

    /// <summary>The farm in the player's account takes the place of the one on this machine.</summary>
    /// <returns>Whether the farm that gives way is safely kept.</returns>
    public bool KeepReplaced() => Try(() => _folder.KeepFarm(_texts));

    /// <summary>Puts another farm of the player aside, where it is kept, since the player goes on with this one.</summary>
    public async Task<bool> Keep(IReadOnlyDictionary<string, string> farm)
    {
        var isKept = false;
        await _queue.Run(() => isKept = Try(() => _folder.KeepFarm(farm)));
        return isKept;
    }

    /// <summary>
    /// The earlier farms that were kept when others took their place, by their files, the last one first. Damaged ones are left
    /// out.
    /// </summary>
    public IEnumerable<KeyValuePair<string, Dictionary<string, string>>> FindKept()
    {
        foreach (var name in _folder.FindKept())
            if (_folder.ReadKept(name) is { } farm) yield return new(name, farm);
    }

    /// <summary>
    /// Lets the next start of the game play a farm that was replaced earlier, and keeps the present farm in a file.
    /// </summary>
    public async Task<bool> Swap(string name)
    {
        var (isSwapped, texts) = (false, new Dictionary<string, string>(_texts));
        await _queue.Run(() => isSwapped = Try(() => _folder.Swap(name, texts)));
        return isSwapped;
    }

    /// <summary>Saves that came faster than the disk could write them are written as one.</summary>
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
