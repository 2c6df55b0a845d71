using System.Buffers;
using System.Security.Cryptography;
using System.Text;
using System.Text.Json;

namespace Farmstead.Saving;

/// <summary>
/// A file for each saved record, written after the journal: the game starts from them when that is lost. Another one tells what
/// every record was at the last save, so that a copy from an earlier day is noticed.
/// </summary>
internal sealed class RecordFiles(IDisk disk, SaveNoticeBoard notices)
{
    private const string Journal = StovanicSaveInfo.JournalName;
    private const string Digests = "records" + StovanicSaveInfo.FileExt + ".digests";

    // Both buffers are kept, since each save writes the digests of all records.
    private readonly ArrayBufferWriter<byte> _bytes = new();
    private readonly ArrayBufferWriter<char> _digests = new();

    /// <summary>
    /// The texts in the records' own files, as far as this game has written them, and what the file of digests says of each: a
    /// save touches only the files of what has changed.
    /// </summary>
    private readonly Dictionary<string, (string Text, string Digest)> _written = [];

    /// <summary>Whether this is the text of a whole record.</summary>
    public static bool IsRecord(string text)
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

    /// <param name="unread">Takes the names of files that are there and cannot be read now.</param>
    public Dictionary<string, string> Read(HashSet<string> unread)
    {
        var names = disk.List().Where(n => n.EndsWith(StovanicSaveInfo.FileExt, StringComparison.Ordinal) && n != Journal)
            .ToArray();
        if (names.Length > 0)
            Log.Warning($"{StovanicSave.Tag}There is no readable {Journal}. Each record is read from its own file.");
        var records = new Dictionary<string, string>();
        foreach (var name in names)
        {
            if (!disk.TryRead(name, out var bytes)) unread.Add(name);
            records[name] = BinarySaveFormat.Read(bytes ?? []);
        }
        return records;
    }

    /// <summary>Puts right what can be found out about records that were read without a whole journal.</summary>
    /// <param name="journal">The bytes of the damaged journal; none when there is no journal.</param>
    public void Mend(Dictionary<string, string> records, byte[]? journal)
    {
        var last = ReadDigests();
        SortOut(records, last);
        if (records.Any(record => IsOther(record.Key, record.Value, last))) notices.Add(SaveNotices.PartlyOlder);
        if (journal is not null) AddMissing(records, SaveJournal.ReadDamaged(journal), last);
        if (!records.Values.All(IsRecord) || (journal is not null && records.Count == 0)) notices.Add(SaveNotices.Lost);
        else if (journal is not null) notices.Add(SaveNotices.Restored);
    }

    /// <summary>Whether the last save held another text of this record.</summary>
    public bool IsOther(string name, string text) => IsOther(name, text, ReadDigests());

    /// <summary>Writes the files of those records that have changed.</summary>
    public void Write(IReadOnlyDictionary<string, string> records)
    {
        foreach (var (name, text) in records)
            if (!(_written.TryGetValue(name, out var own) && own.Text == text) && TryWrite(name, text))
                _written[name] = (text, Digest(name, text));
        WriteDigests(records);
    }

    /// <summary>Somebody else may have replaced the files: the next save looks at each of them.</summary>
    public void Forget() => _written.Clear();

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

    private string ReadDigests() =>
        disk.TryRead(Digests, out var digests) && digests is not null ? BinarySaveFormat.Read(digests) : "";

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
        if (!disk.TryRead(name, out var bytes) || bytes is null) return false;
        if (written.SequenceEqual(bytes)) return true;
        if (IsRecord(BinarySaveFormat.Read(bytes))) return false;
        disk.KeepBroken(name);
        notices.Add(SaveNotices.Restored);
        return false;
    }
}
