using System.Reflection;
using System.Text.Json;

namespace Farmstead.Saving;

/// <summary>A record of the save, with all that is needed to write it and to find it again.</summary>
public sealed class StovanicSaveInfo
{
    public const string FileExt = ".stovasave";

    /// <summary>The file that holds all records together, beside their own ones.</summary>
    public const string JournalName = "journal" + FileExt;

    private string _text = "";

    public StovanicSaveInfo(StovanicSaveData data)
    {
        Type = data.GetType();
        Data = data;
        Fields = SavedMember.OfRecord(Type);
        var saveName = Type.GetCustomAttribute<SaveNameAttribute>()
            ?? throw new InvalidOperationException($"{Type.Name} has no file to be saved in: name one with [SaveName].");
        Key = saveName.Name[(saveName.Name.LastIndexOf('.') + 1)..];
        FileName = saveName.Name + FileExt;
    }

    public Type Type { get; }

    /// <summary>The name of a saved record where records are kept elsewhere than in files.</summary>
    public string Key { get; }

    public StovanicSaveData Data { get; }

    public string FileName { get; }

    /// <summary>The members of a save record that are saved, in the order of the text.</summary>
    public IReadOnlyList<SavedMember> Fields { get; }

    /// <summary>Makes an empty record of a class, with all that is needed to save it.</summary>
    public static StovanicSaveInfo TryCreateSaveInfo(Type type) =>
        new((StovanicSaveData)Activator.CreateInstance(type, nonPublic: true)!);

    /// <summary>Writes the save record as text.</summary>
    public string GetSaveJSON() => _text = SaveWriter.Write(Data, Fields, _text);

    /// <summary>
    /// Reads the saved record from its text. Members that the text lacks, that are null in it or do not fit keep their value.
    /// </summary>
    /// <returns>Whether everything could be read.</returns>
    /// <exception cref="JsonException">The text is no JSON object; the record is as it was.</exception>
    public bool LoadInfo(string text)
    {
        using var json = JsonDocument.Parse(text, new JsonDocumentOptions { MaxDepth = SaveReader.MaxDepth });
        if (json.RootElement.ValueKind != JsonValueKind.Object)
            throw new JsonException($"The record is no object but a {json.RootElement.ValueKind}.");
        var reader = new SaveReader();
        reader.ReadRecord(Data, Fields, json.RootElement);
        Data.LoadFinish();
        return !reader.HasLeftOut;
    }
}
