using System.Text.Json;
using System.Text.Json.Nodes;
using System.Text.Unicode;

namespace Farmstead.Engine;

/// <summary>
/// The player's preferences: whole numbers, decimals and texts by key, in one file of the data folder. Every write is stored at
/// once.
/// </summary>
public sealed class PreferenceStore
{
    private const string FileName = "preferences.json";

    private static readonly JsonSerializerOptions Readable = new() { WriteIndented = true };

    // Without this setting, a preference that the file holds twice would only be noticed when somebody asks for one.
    private static readonly JsonDocumentOptions Strict = new() { AllowDuplicateProperties = false };

    private readonly IDisk _disk;
    private readonly JsonObject _values;
    private bool _cannotWrite;

    /// <summary>There is a file of preferences that could not be read yet. Nothing may be written over it.</summary>
    private bool _isUnread;

    internal PreferenceStore(IDisk disk)
    {
        _disk = disk;
        _values = Read();
    }

    public bool Has(string key) => _values.ContainsKey(key);

    public int GetInt(string key, int missing = 0) => Get(key, missing);

    public float GetFloat(string key, float missing = 0) => Get(key, missing);

    public string GetText(string key, string missing = "") => Get(key, missing);

    public void Set(string key, int value) => Store(key, value);

    public void Set(string key, float value)
    {
        // A number that no file can hold would keep all other preferences from being written, too.
        if (!float.IsFinite(value)) throw new ArgumentException($"The preference {key} must be a finite number.", nameof(value));
        Store(key, value);
    }

    public void Set(string key, string value) => Store(key, value);

    public void Delete(string key)
    {
        if (_values.Remove(key)) Write();
    }

    public void DeleteAll()
    {
        _values.Clear();
        _isUnread = false;
        Write();
    }

    private T Get<T>(string key, T missing) =>
        _values.TryGetPropertyValue(key, out var node) && node is JsonValue value && value.TryGetValue<T>(out var found)
            ? found
            : missing;

    private void Store(string key, JsonNode value)
    {
        if (_values.TryGetPropertyValue(key, out var old) && JsonNode.DeepEquals(old, value)) return;
        _values[key] = value;
        Write();
    }

    /// <summary>
    /// Stores the preferences. A disk that takes nothing is reported once; until it does, the values last as long as the game
    /// runs.
    /// </summary>
    private void Write()
    {
        if (_isUnread) TakeUnread();
        if (_isUnread) return;
        try
        {
            _disk.Replace(FileName, JsonSerializer.SerializeToUtf8Bytes(_values, Readable));
            _cannotWrite = false;
        }
        catch (Exception exception) when (exception is IOException or UnauthorizedAccessException)
        {
            if (!_cannotWrite) Log.Warning($"{FileName} cannot be written: {exception.Message}");
            _cannotWrite = true;
        }
    }

    /// <summary>
    /// Reads what could not be read at the start. It wins: until now, the game has only put in its place what a new player gets,
    /// such as an id.
    /// </summary>
    private void TakeUnread()
    {
        foreach (var (key, value) in Read()) _values[key] = value?.DeepClone();
    }

    private JsonObject Read()
    {
        _isUnread = false;
        try
        {
            if (_disk.Read(FileName) is not { } bytes) return [];
            if (!Utf8.IsValid(bytes)) throw new JsonException("It is no text.");
            return JsonNode.Parse(bytes, documentOptions: Strict) as JsonObject ?? throw new JsonException("It holds no object.");
        }
        catch (Exception exception)
            when (exception is IOException || (exception is UnauthorizedAccessException && OperatingSystem.IsWindows()))
        {
            Log.Warning($"{FileName} cannot be read now. {exception.Message}");
            _isUnread = true;
            return [];
        }
        catch (Exception exception) when (exception is JsonException or UnauthorizedAccessException)
        {
            Log.Warning($"{FileName} cannot be read, and the game starts with its defaults. {exception.Message}");
            PutAside();
            return [];
        }
    }

    /// <summary>Renames a broken file of preferences, so that somebody may still mend it.</summary>
    private void PutAside()
    {
        try
        {
            var kept = _disk.FindFreeName(FileName + ".broken");
            _disk.Rename(FileName, kept);
            Log.Warning($"{FileName} is kept as {kept}.");
        }
        catch (Exception exception) when (exception is IOException or UnauthorizedAccessException)
        {
            // If something is wrong with the disk, the next write of the preferences tells what.
        }
    }
}
