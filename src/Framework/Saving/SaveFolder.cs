using System.Buffers;
using System.Globalization;

namespace Farmstead.Saving;

/// <summary>
/// The saved records in the player's data folder. The journal holds all of them and is replaced in one step, so that it never
/// mixes two moments: what was paid and what was bought for it stay together.
/// </summary>
internal sealed class SaveFolder(IDisk disk, SaveNoticeBoard notices)
{
    private const string Broken = DamagedFiles.Ending;
    private const string Journal = StovanicSaveInfo.JournalName;

    /// <summary>The save journal while it is being written.</summary>
    private const string Draft = Journal + ".new";

    /// <summary>The file of a farm that was put aside; the moment when that happened ends its name.</summary>
    private const string Replaced = Journal + ".replaced-";

    /// <summary>How often the start tries to read the save journal. On a disk that fails, each time takes a second.</summary>
    private const int Tries = 15;

    /// <summary>
    /// The most by which the save journal and the records' own files differ in age when the machine has stopped during a save.
    /// </summary>
    private static readonly TimeSpan LongestGap = TimeSpan.FromMinutes(2);

    /// <summary>
    /// How long the game waits for a file of the save that is there and cannot be read, before it counts as damaged.
    /// </summary>
    private static readonly TimeSpan LongestOutage = TimeSpan.FromMinutes(3);

    private static readonly string OwnRecord = new StovanicSaveInfo(new OwnStovanicSaveData()).FileName;

    // The buffer is kept, since each save writes the whole journal.
    private readonly ArrayBufferWriter<byte> _bytes = new();
    private readonly RecordFiles _files = new(disk, notices);
    private readonly HashSet<string> _unread = [];
    private byte[]? _journal;

    /// <summary>
    /// What the game has begun with, as long as the folder may hold more than could be read then. Nothing may be written over
    /// that.
    /// </summary>
    private Dictionary<string, string>? _begun;
    private DateTime? _outage;

    /// <summary>The checksum of the save journal that this game has read or written last.</summary>
    private byte[] _known = [];

    /// <summary>
    /// The farm that another machine has last put into this folder: the file where it is kept, and what it tells of itself.
    /// </summary>
    private (string File, string? Own)? _arrived;

    /// <summary>Whether the records were read from their own files, since there was no whole save journal.</summary>
    public bool IsPieced => _begun is not null;

    /// <summary>Reads the bytes of the save journal, the first step of a start.</summary>
    /// <returns>False when there is one that cannot be read now.</returns>
    public bool Open()
    {
        var isRead = disk.TryRead(Journal, out _journal) && (_journal is not null || TryTakeStray());
        if (isRead) _unread.Remove(Journal);
        else _unread.Add(Journal);
        return isRead;
    }

    /// <summary>
    /// Tries for some seconds to read the save journal: a network drive may answer late, and a virus scanner may hold the file.
    /// </summary>
    public void OpenPatiently()
    {
        for (var i = 0; i < Tries && !Open(); i++) { }
    }

    /// <summary>
    /// A farm that could not be read for so long that another one began is kept beside that one as soon as it can be read again.
    /// </summary>
    /// <returns>Whether there was one.</returns>
    public bool KeepMended()
    {
        var isFound = false;
        foreach (var name in disk.List().Where(static name => name.StartsWith(Journal + Broken, StringComparison.Ordinal)))
        {
            if (ReadKept(name) is not { } farm) continue;
            KeepFarm(farm);
            disk.Delete(name);
            notices.Add(SaveNotices.Found);
            isFound = true;
        }
        return isFound;
    }

    /// <summary>
    /// Every saved text by the name of its file, also those of records that only another version knows. The folder has to be
    /// open.
    /// </summary>
    public Dictionary<string, string> Read()
    {
        var bytes = _journal;
        _journal = null;
        if (bytes is not null && SaveJournal.Read(bytes) is { } journal)
        {
            _known = SaveJournal.ChecksumOf(bytes);
            KeepNewerRecords(journal);
            return journal;
        }
        if (bytes is not null && !_unread.Contains(Journal)) disk.KeepBroken(Journal);
        var records = _files.Read(_unread);
        if (_unread.Contains(Journal) && Open())
        {
            // Files that cannot be read take long. Meanwhile the disk has come back, and the journal is better than a part of them.
            _unread.Clear();
            return Read();
        }
        _files.Mend(records, bytes);
        _begun = new Dictionary<string, string>(records);
        return records;
    }

    public void Write(IReadOnlyDictionary<string, string> records)
    {
        if (_begun is not null) KeepUnread(_begun);
        else KeepArrived(records.GetValueOrDefault(OwnRecord));
        var journal = SaveJournal.Write(records, _bytes);
        disk.Replace(Journal, journal);
        (_begun, _known) = (null, SaveJournal.ChecksumOf(journal));
        _files.Write(records);
    }

    /// <summary>Keeps a saved text of which not everything could be read, for whoever can mend it.</summary>
    public void KeepText(string name, string text)
    {
        var kept = disk.FindFreeName(name + Broken);
        disk.Replace(kept, BinarySaveFormat.Write(text));
        Log.Warning($"{StovanicSave.Tag}{name} is kept as it was in {kept}.");
    }

    /// <summary>
    /// Of all files of the save, the journal is deleted last: until then the next start of the game still finds everything.
    /// </summary>
    public void RemoveFiles()
    {
        var names = disk.List().Where(n => n.Contains(StovanicSaveInfo.FileExt, StringComparison.OrdinalIgnoreCase));
        foreach (var name in names.OrderBy(n => n == Journal)) disk.Delete(name);
    }

    /// <summary>
    /// Keeps this farm in a file of its own when another one takes its place: a person can still bring it back.
    /// </summary>
    /// <returns>The name of that file; none for an empty farm.</returns>
    public string? KeepFarm(IReadOnlyDictionary<string, string> records)
    {
        if (records.Count == 0) return null;
        var name = disk.FindFreeName(
            string.Create(CultureInfo.InvariantCulture, $"{Replaced}{Clock.UtcNow:yyyy-MM-dd-HHmmss}"), "-");
        var farm = new Dictionary<string, string>(records);
        farm[OwnRecord] = OwnStovanicSaveData.Part(farm.GetValueOrDefault(OwnRecord));
        disk.Replace(name, SaveJournal.Write(farm));
        Log.Info($"{StovanicSave.Tag}A farm is kept as {name}. Called {Journal}, it is played again.");
        return name;
    }

    /// <summary>The files of the farms that were put aside, the last one first.</summary>
    public IEnumerable<string> FindKept() => disk.List()
        .Where(static name => name.StartsWith(Replaced, StringComparison.Ordinal) && char.IsAsciiDigit(name[^1]))
        .OrderDescending(StringComparer.Ordinal);

    /// <summary>
    /// Reads an earlier farm that was kept when another took its place; none when its file is damaged or gone.
    /// </summary>
    public Dictionary<string, string>? ReadKept(string name) =>
        disk.TryRead(name, out var bytes) && bytes is not null ? SaveJournal.Read(bytes) : null;

    /// <summary>
    /// Goes back to an earlier farm that was kept, and keeps the present one in its place. Wherever the machine stops, both are
    /// there.
    /// </summary>
    public void Swap(string name, IReadOnlyDictionary<string, string> records)
    {
        var farm = ReadKept(name) ?? throw new InvalidDataException($"{name} is damaged.");
        KeepFarm(records);
        farm[OwnRecord] = OwnStovanicSaveData.Resume(farm.GetValueOrDefault(OwnRecord), records.GetValueOrDefault(OwnRecord));
        Write(farm);
        disk.Delete(name);
    }

    /// <summary>
    /// Gives the save journal its name back: some disks and archives change the case of letters, and a machine may have stopped
    /// before it renamed the draft.
    /// </summary>
    /// <returns>False when there is such a file and the disk fails.</returns>
    private bool TryTakeStray()
    {
        try
        {
            var stray = disk.List().FirstOrDefault(static name => name.Equals(Journal, StringComparison.OrdinalIgnoreCase))
                ?? (ReadKept(Draft) is null ? null : Draft);
            if (stray is null) return true;
            disk.Rename(stray, Journal);
            return disk.TryRead(Journal, out _journal);
        }
        catch (Exception failure) when (failure is IOException or UnauthorizedAccessException)
        {
            Log.Error(failure, $"{StovanicSave.Tag}{Journal} cannot be looked for");
            return false;
        }
    }

    /// <summary>
    /// Looks once more, before the first save, for what could not be read at the start, or came later, as from a synchronised
    /// folder. It is put aside as a farm of its own. As long as it cannot be read, this fails, and nothing is written over it.
    /// </summary>
    private void KeepUnread(Dictionary<string, string> begun)
    {
        var now = new SaveFolder(disk, new SaveNoticeBoard());
        var farm = now.Open() ? now.Read() : [];
        if (now._unread.Count > 0)
        {
            _outage ??= Clock.UtcNow;
            if (Clock.UtcNow - _outage < LongestOutage)
                throw new IOException($"{string.Join(", ", now._unread)} cannot be read, and nothing may be written over it.");
            foreach (var name in now._unread) disk.Rename(name, disk.FindFreeName(name + Broken));
            // Without the unreadable files, the others can be looked at.
            KeepUnread(begun);
            return;
        }
        // When the disk has come back just now, a journal that was given up holds more than the files that are left.
        if (!KeepMended())
        {
            if (!farm.Any(record => RecordFiles.IsRecord(record.Value) && begun.GetValueOrDefault(record.Key) != record.Value)) return;
            KeepFarm(farm);
            notices.Add(SaveNotices.Found);
        }
        _begun = farm;
    }

    /// <summary>
    /// Puts a farm aside that somebody else has laid here since the last save, as when the player goes on at another machine that
    /// shares this folder. Nothing is lost with a farm from which the present one goes on.
    /// </summary>
    /// <param name="own">What the present farm tells of itself.</param>
    private void KeepArrived(string? own)
    {
        // Nearly always the journal is the known one, and its checksum is all that has to be read.
        if (!disk.TryRead(Journal, out var start, _known.Length) || start.AsSpan().StartsWith(_known)) return;
        // Whoever has replaced the journal may also have replaced the records' own files.
        _files.Forget();
        if (start is null || !disk.TryRead(Journal, out var bytes) || bytes is null || SaveJournal.Read(bytes) is not { } farm) return;
        var theirs = farm.GetValueOrDefault(OwnRecord);
        if (OwnStovanicSaveData.IsWithin(theirs, own)) return;
        var last = _arrived;
        _arrived = (KeepFarm(farm)!, theirs);
        // While both play, each save meets the other farm again.
        if (last is { } earlier && OwnStovanicSaveData.IsWithin(earlier.Own, theirs)) disk.Delete(earlier.File);
        else notices.Add(SaveNotices.Elsewhere);
    }

    /// <summary>
    /// The save journal is written first, so one that is older than the records' own files was put there by somebody.
    /// </summary>
    private void KeepNewerRecords(Dictionary<string, string> journal)
    {
        var own = disk.TryRead(OwnRecord, out var bytes) && bytes is not null ? BinarySaveFormat.Read(bytes) : "";
        var last = journal.GetValueOrDefault(OwnRecord, "");
        var isNewer = own.Length == 0 ? _files.IsOther(OwnRecord, last)
            : OwnStovanicSaveData.LoadSaveDate(own) - OwnStovanicSaveData.LoadSaveDate(last) > LongestGap;
        if (!isNewer) return;
        try
        {
            KeepFarm(_files.Read(_unread));
            notices.Add(SaveNotices.Older);
        }
        catch (Exception failure) when (failure is IOException or UnauthorizedAccessException)
        {
            Log.Error(failure, $"{StovanicSave.Tag}The records beside {Journal} are newer and cannot be kept");
        }
    }
}
