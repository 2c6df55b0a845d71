using System.Globalization;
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
    private const string Journal = "journal" + StovanicSaveInfo.FileExt;

    /// <summary>The file of a farm that was put aside; the moment when that happened ends its name.</summary>
    private const string Replaced = Journal + ".replaced-";

    /// <summary>
    /// The most by which the save journal and the records' own files differ in age when the machine has stopped during a save.
    /// </summary>
    private static readonly TimeSpan LongestGap = TimeSpan.FromMinutes(2);

    private static readonly string OwnRecord = new StovanicSaveInfo(new OwnStovanicSaveData()).FileName;

    /// <summary>Every saved text by the name of its file, also those of records that only another version knows.</summary>
    public Dictionary<string, string> Read()
    {
        var bytes = TryRead(Journal);
        if (bytes is not null && SaveJournal.Read(bytes) is { } journal)
        {
            KeepNewerRecords(journal);
            return journal;
        }
        if (bytes is not null) KeepBroken(Journal);
        var records = ReadRecords();
        if (bytes is not null) AddMissing(records, SaveJournal.ReadOn(bytes));
        if (!records.Values.All(IsRecord) || (bytes is not null && records.Count == 0)) notices.Add(SaveNotices.Lost);
        else if (bytes is not null) notices.Add(SaveNotices.Restored);
        return records;
    }

    public void Write(IReadOnlyDictionary<string, string> records)
    {
        disk.Replace(Journal, SaveJournal.Write(records));
        foreach (var (name, text) in records)
        {
            try
            {
                WriteRecord(name, text);
            }
            catch (Exception failure) when (failure is IOException or UnauthorizedAccessException)
            {
                // The save journal holds this record as well, and the other records have files of their own.
                Log.Error(failure, $"{StovanicSave.Tag}{name} cannot be written");
            }
        }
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
    public void DeleteAll()
    {
        var names = disk.List().Where(n => n.Contains(StovanicSaveInfo.FileExt, StringComparison.Ordinal));
        foreach (var name in names.OrderBy(n => n == Journal)) disk.Delete(name);
    }

    /// <summary>
    /// Keeps this farm in a file of its own when another one takes its place: a person can still bring it back.
    /// </summary>
    public void KeepFarm(IReadOnlyDictionary<string, string> records)
    {
        if (records.Count == 0) return;
        var name = disk.FindFreeName(
            string.Create(CultureInfo.InvariantCulture, $"{Replaced}{Clock.UtcNow:yyyy-MM-dd-HHmmss}"), "-");
        var farm = new Dictionary<string, string>(records);
        farm[OwnRecord] = OwnStovanicSaveData.Part(farm.GetValueOrDefault(OwnRecord));
        disk.Replace(name, SaveJournal.Write(farm));
        Log.Info($"{StovanicSave.Tag}A farm is kept as {name}. Called {Journal}, it is played again.");
    }

    /// <summary>The files of the farms that were put aside, the last one first.</summary>
    public IEnumerable<string> FindKept() => disk.List()
        .Where(static name => name.StartsWith(Replaced, StringComparison.Ordinal) && char.IsAsciiDigit(name[^1]))
        .OrderDescending(StringComparer.Ordinal);

    /// <summary>
    /// Reads an earlier farm that was kept when another took its place; none when its file is damaged or gone.
    /// </summary>
    public Dictionary<string, string>? ReadKept(string name) => TryRead(name) is { } bytes ? SaveJournal.Read(bytes) : null;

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
    private static void AddMissing(Dictionary<string, string> records, Dictionary<string, string> journal)
    {
        foreach (var (name, text) in journal)
            if (name.EndsWith(StovanicSaveInfo.FileExt, StringComparison.Ordinal) && IsRecord(text)
                && !(records.TryGetValue(name, out var own) && IsRecord(own))) records[name] = text;
    }

    private Dictionary<string, string> ReadRecords()
    {
        var names = disk.List().Where(n => n.EndsWith(StovanicSaveInfo.FileExt, StringComparison.Ordinal) && n != Journal)
            .ToArray();
        if (names.Length > 0)
            Log.Warning($"{StovanicSave.Tag}There is no readable {Journal}. Each record is read from its own file.");
        return names.ToDictionary(n => n, n => BinarySaveFormat.Read(TryRead(n)!));
    }

    /// <summary>
    /// The save journal is written first, so one that is older than the records' own files was put there by somebody.
    /// </summary>
    private void KeepNewerRecords(Dictionary<string, string> journal)
    {
        var own = TryRead(OwnRecord) is { } bytes ? BinarySaveFormat.Read(bytes) : null;
        var journalDate = OwnStovanicSaveData.FindSaveDate(journal.GetValueOrDefault(OwnRecord));
        if (OwnStovanicSaveData.FindSaveDate(own) - journalDate <= LongestGap) return;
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

    private void WriteRecord(string name, string text)
    {
        if (TryRead(name) is { } bytes)
        {
            var old = BinarySaveFormat.Read(bytes);
            if (old == text) return;
            if (!IsRecord(old))
            {
                KeepBroken(name);
                notices.Add(SaveNotices.Restored);
            }
        }
        disk.Replace(name, BinarySaveFormat.Write(text));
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
    private byte[]? TryRead(string name)
    {
        try
        {
            return disk.Read(name);
        }
        catch (Exception failure) when (failure is IOException or UnauthorizedAccessException)
        {
            Log.Error(failure, $"{StovanicSave.Tag}{name} cannot be read");
            return [];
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
