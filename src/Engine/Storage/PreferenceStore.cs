using System.Text.Json;
using System.Text.Json.Nodes;

namespace Farmstead.Engine;

/// <summary>Whole numbers, decimals and texts by key, in one file of the data folder. Every write is stored at once.</summary>
public sealed class PreferenceStore
{
    private const string FileName = "preferences.json";

    private static readonly JsonSerializerOptions Readable = new() { WriteIndented = true };

    private readonly IDisk _disk;
    private readonly JsonObject _values;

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

    public void Set(string key, float value) => Store(key, value);

    public void Set(string key, string value) => Store(key, value);

    public void Delete(string key)
    {
        if (_values.Remove(key)) Write();
    }

    public void DeleteAll()
    {
        _values.Clear();
        Write();
    }

    private T Get<T>(string key, T missing) =>
        _values.TryGetPropertyValue(key, out var node) && node is JsonValue value && value.TryGetValue<T>(out var found) ? found : missing;

    private void Store(string key, JsonNode value)
    {
        if (_values.TryGetPropertyValue(key, out var old) && JsonNode.DeepEquals(old, value)) return;
        _values[key] = value;
        Write();
    }

    private void Write() => _disk.Replace(FileName, JsonSerializer.SerializeToUtf8Bytes(_values, Readable));

    private JsonObject Read()
    {
        if (_disk.Read(FileName) is not { } bytes) return [];
        try
        {
            return JsonNode.Parse(bytes) as JsonObject ?? throw new JsonException("it holds no object");
        }
        catch (JsonException exception)
        {
            Log.Warning($"{FileName} cannot be read and is kept as {FileName}.broken; the game starts with its defaults. {exception.Message}");
            _disk.Rename(FileName, FileName + ".broken");
            return [];
        }
    }
}
