using System.Buffers;
using System.Globalization;
using System.Security.Cryptography;
using System.Text;
using System.Text.Json;

namespace Farmstead.Saving;

/// <summary>
/// The saved records in the player's data folder. The journal holds all of them and is replaced in one step, so that it never
/// mixes two moments: what was paid and what was bought for it stay together. After it each record gets a file of its own, and
/// the game starts from those when the journal is lost.
/// </summary>
internal sealed class SaveFolder(IDisk disk, SaveNoticeBoard notices)
{
    private const string Broken = ".broken";
    private const string Journal = StovanicSaveInfo.JournalName;

    /// <summary>The save journal while it is being written.</summary>
    private const string Draft = Journal + ".new";

    /// <summary>The file of a farm that was put aside; the moment when that happened ends its name.</summary>
    private const string Replaced = Journal + ".replaced-";

    /// <summary>Tells what every record was at the last save, so that a copy from an earlier day is noticed.</summary>
    private const string Digests = "records" + StovanicSaveInfo.FileExt + ".digests";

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

    // Both buffers are kept, since each save writes the whole journal and the digests of all records.
    private readonly ArrayBufferWriter<byte> _bytes = new();
    private readonly ArrayBufferWriter<char> _digests = new();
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
    /// The texts in the records' own files, as far as this game has written them, and what the file of digests says of each: a
    /// save touches only the files of what has changed.
    /// </summary>
    private readonly Dictionary<string, (string Text, string Digest)> _written = [];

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
        var isRead = TryRead(Journal, out _journal) && (_journal is not null || TryTakeStray());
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
        if (bytes is not null && !_unread.Contains(Journal)) KeepBroken(Journal);
        var records = ReadRecords();
        if (_unread.Contains(Journal) && Open())
        {
            // Files that cannot be read take long. Meanwhile the disk has come back, and the journal is better than a part of them.
            _unread.Clear();
            return Read();
        }
        var last = TryRead(Digests, out var digests) && digests is not null ? BinarySaveFormat.Read(digests) : "";
        SortOut(records, last);
        if (records.Any(record => IsOther(record.Key, record.Value, last))) notices.Add(SaveNotices.PartlyOlder);
        if (bytes is not null) AddMissing(records, SaveJournal.ReadDamaged(bytes), last);
        if (!records.Values.All(IsRecord) || (bytes is not null && records.Count == 0)) notices.Add(SaveNotices.Lost);
        else if (bytes is not null) notices.Add(SaveNotices.Restored);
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
        foreach (var (name, text) in records)
            if (!(_written.TryGetValue(name, out var own) && own.Text == text) && TryWrite(name, text))
                _written[name] = (text, Digest(name, text));
        WriteDigests(records);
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
        TryRead(name, out var bytes) && bytes is not null ? SaveJournal.Read(bytes) : null;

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

    /// <summary>Takes from the damaged journal only those records that have no whole file of their own.</summary>
    /// <param name="last">The digests of the last save. A name that they do not have is a damaged one.</param>
    private static void AddMissing(Dictionary<string, string> records, Dictionary<string, string> journal, string last)
    {
        foreach (var (name, text) in journal)
            if (IsRecord(text) && (last.Length == 0 || last.Contains(KeyOf(name), StringComparison.Ordinal))
                && !(records.TryGetValue(name, out var own) && IsRecord(own))) records[name] = text;
    }

    /// <summary>Gives records that lie under each other's names their own texts back.</summary>
    private void SortOut(Dictionary<string, string> records, string last)
    {
        var others = records.Where(record => IsOther(record.Key, record.Value, last)).ToList();
        foreach (var (name, _) in others)
            foreach (var (_, text) in others)
                if (last.Contains(Digest(name, text), StringComparison.Ordinal)) records[name] = text;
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
            return TryRead(Journal, out _journal);
        }
        catch (Exception failure) when (failure is IOException or UnauthorizedAccessException)
        {
            Log.Error(failure, $"{StovanicSave.Tag}{Journal} cannot be looked for");
            return false;
        }
    }

    private Dictionary<string, string> ReadRecords()
    {
        var names = disk.List().Where(n => n.EndsWith(StovanicSaveInfo.FileExt, StringComparison.Ordinal) && n != Journal)
            .ToArray();
        if (names.Length > 0)
            Log.Warning($"{StovanicSave.Tag}There is no readable {Journal}. Each record is read from its own file.");
        var records = new Dictionary<string, string>();
        foreach (var name in names)
        {
            if (!TryRead(name, out var bytes)) _unread.Add(name);
            records[name] = BinarySaveFormat.Read(bytes ?? []);
        }
        return records;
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
            if (!farm.Any(record => IsRecord(record.Value) && begun.GetValueOrDefault(record.Key) != record.Value)) return;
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
        if (!TryRead(Journal, out var start, _known.Length) || start.AsSpan().StartsWith(_known)) return;
        // Whoever has replaced the journal may also have replaced the records' own files.
        _written.Clear();
        if (start is null || !TryRead(Journal, out var bytes) || bytes is null || SaveJournal.Read(bytes) is not { } farm) return;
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
        var own = TryRead(OwnRecord, out var bytes) && bytes is not null ? BinarySaveFormat.Read(bytes) : null;
        var journalDate = OwnStovanicSaveData.LoadSaveDate(journal.GetValueOrDefault(OwnRecord));
        if (OwnStovanicSaveData.LoadSaveDate(own) - journalDate <= LongestGap) return;
        try
        {
            KeepFarm(ReadRecords());
            notices.Add(SaveNotices.Older);
        }
        catch (Exception failure) when (failure is IOException or UnauthorizedAccessException)
        {
            Log.Error(failure, $"{StovanicSave.Tag}The records beside {Journal} are newer and cannot be kept");
        }
    }

    /// <summary>Whether a record's own file is whole, but not the one that was saved last.</summary>
    /// <param name="last">The digests of the last save.</param>
    private bool IsOther(string name, string text, string last) =>
        IsRecord(text) && last.Contains(KeyOf(name), StringComparison.Ordinal)
        && !last.Contains(Digest(name, text), StringComparison.Ordinal);

    private string Digest(string name, string text)
    {
        _bytes.ResetWrittenCount();
        Encoding.UTF8.GetBytes(text, _bytes);
        return $"{KeyOf(name)}\"{Convert.ToHexString(SHA256.HashData(_bytes.WrittenSpan), 0, 8)}\"";
    }

    private static string KeyOf(string name) => $"\"{JsonEncodedText.Encode(name)}\":";

    private void WriteDigests(IReadOnlyDictionary<string, string> records)
    {
        _digests.ResetWrittenCount();
        _digests.Write("{");
        foreach (var (name, text) in records)
        {
            if (_digests.WrittenCount > 1) _digests.Write(",");
            _digests.Write(_written.TryGetValue(name, out var own) ? own.Digest : Digest(name, text));
        }
        _digests.Write("}");
        // Their text is not kept: it differs in each save, as the date of the save does.
        if (TryWrite(Digests, _digests.WrittenSpan)) _written[Digests] = default;
    }

    private bool TryWrite(string name, ReadOnlySpan<char> text)
    {
        try
        {
            var written = BinarySaveFormat.Write(text, _bytes);
            if (_written.Remove(name) || !Holds(name, written)) disk.Replace(name, written);
            return true;
        }
        catch (Exception failure) when (failure is IOException or UnauthorizedAccessException)
        {
            // The save journal holds this record as well, and the other records have files of their own.
            Log.Error(failure, $"{StovanicSave.Tag}{name} cannot be written");
            return false;
        }
    }

    /// <summary>Whether a record's file is already as it is to be. A damaged one is put aside.</summary>
    private bool Holds(string name, ReadOnlySpan<byte> written)
    {
        // A file that cannot be read just now needs no care: the save journal holds all that the game knows.
        if (!TryRead(name, out var bytes) || bytes is null) return false;
        if (written.SequenceEqual(bytes)) return true;
        if (IsRecord(BinarySaveFormat.Read(bytes))) return false;
        KeepBroken(name);
        notices.Add(SaveNotices.Restored);
        return false;
    }

    private static bool IsRecord(string text)
    {
        try
        {
            // Only the form of the saved text is checked here, and a JsonDocument would borrow memory that the runtime then
            // keeps for each thread.
            var json = new Utf8JsonReader(Encoding.UTF8.GetBytes(text));
            var isObject = json.Read() && json.TokenType == JsonTokenType.StartObject;
            while (json.Read());
            return isObject;
        }
        catch (JsonException)
        {
            return false;
        }
    }

    /// <summary>Reads a file: nothing when there is none; no bytes when there is one that the machine cannot read.</summary>
    /// <param name="count">How many of the file's first bytes are needed; all of them without it.</param>
    private bool TryRead(string name, out byte[]? bytes, int? count = null)
    {
        try
        {
            bytes = count is { } few ? disk.ReadStart(name, few) : disk.Read(name);
            return true;
        }
        catch (Exception failure) when (failure is IOException or UnauthorizedAccessException)
        {
            Log.Error(failure, $"{StovanicSave.Tag}{name} cannot be read");
            bytes = [];
            return false;
        }
    }

    private void KeepBroken(string name)
    {
        var kept = disk.FindFreeName(name + Broken);
        try
        {
            disk.Rename(name, kept);
            Log.Error($"{StovanicSave.Tag}{name} is damaged. It is kept as {kept}.");
        }
        catch (Exception failure) when (failure is IOException or UnauthorizedAccessException)
        {
            // The game can be played without a copy of the damaged file.
            Log.Error(failure, $"{StovanicSave.Tag}{name} is damaged and cannot be kept");
        }
    }
}
