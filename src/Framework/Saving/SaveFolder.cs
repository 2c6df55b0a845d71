using System.Globalization;
using System.Text.Json;

namespace Farmstead.Saving;

/// <summary>
/// The saved records in the player's data folder. The journal holds all of them and is replaced in one step, so that it never
/// mixes two moments: what was paid and what was bought for it stay together. After it each record gets a file of its own, and
/// the game starts from those when the journal is lost.
/// </summary>
internal sealed class SaveFolder(IDisk disk)
{
    private const string Broken = ".broken";
    private const string Journal = "journal" + StovanicSaveInfo.FileExt;

    /// <summary>Every saved text by the name of its file, also those of records that only another version knows.</summary>
    public Dictionary<string, string> Read()
    {
        if (TryRead(Journal) is { } bytes)
        {
            if (SaveJournal.Read(bytes) is { } records) return records;
            KeepBroken(Journal);
        }
        var names = disk.List().Where(n => n.EndsWith(StovanicSaveInfo.FileExt, StringComparison.Ordinal) && n != Journal)
            .ToArray();
        if (names.Length > 0)
            Log.Warning($"{StovanicSave.Tag}There is no readable {Journal}. Each record is read from its own file.");
        return names.ToDictionary(n => n, n => BinarySaveFormat.Read(TryRead(n)!));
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
                // The journal has it, and the others have files of their own.
                Log.Error(failure, $"{StovanicSave.Tag}{name} cannot be written");
            }
        }
    }

    /// <summary>Keeps a text of which not everything could be read, for whoever can mend it.</summary>
    public void KeepText(string name, string text)
    {
        disk.Replace(name + Broken, BinarySaveFormat.Write(text));
        Log.Warning($"{StovanicSave.Tag}{name} is kept as it was in {name + Broken}.");
    }

    /// <summary>The journal goes last: until then the next start still finds everything.</summary>
    public void DeleteAll()
    {
        var names = disk.List().Where(n => n.Contains(StovanicSaveInfo.FileExt, StringComparison.Ordinal));
        foreach (var name in names.OrderBy(n => n == Journal)) disk.Delete(name);
    }

    /// <summary>Another copy takes the place of this one, which a person can still bring back.</summary>
    public void KeepReplaced()
    {
        if (!disk.Exists(Journal)) return;
        var name = string.Create(CultureInfo.InvariantCulture, $"{Journal}.replaced-{Clock.UtcNow:yyyy-MM-dd-HHmmss}");
        var kept = name;
        for (var i = 2; disk.Exists(kept); i++) kept = $"{name}-{i}";
        disk.Rename(Journal, kept);
        Log.Info($"{StovanicSave.Tag}The save of this machine is kept as {kept}. Called {Journal}, it is played again.");
    }

    private void WriteRecord(string name, string text)
    {
        if (TryRead(name) is { } bytes)
        {
            var old = BinarySaveFormat.Read(bytes);
            if (old == text) return;
            if (!IsRecord(old)) KeepBroken(name);
        }
        disk.Replace(name, BinarySaveFormat.Write(text));
    }

    private static bool IsRecord(string text)
    {
        try
        {
            using var json = JsonDocument.Parse(text);
            return json.RootElement.ValueKind == JsonValueKind.Object;
        }
        catch (JsonException)
        {
            return false;
        }
    }

    /// <summary>Nothing when there is no such file; no bytes when there is one that the machine cannot read.</summary>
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
        disk.Rename(name, name + Broken);
        Log.Error($"{StovanicSave.Tag}{name} is damaged. It is kept as {name + Broken}.");
    }
}
