namespace Farmstead.Saving;

/// <summary>The places where the records of the save are kept, such as files.</summary>
[Flags]
public enum SaveType
{
    None = 0,
    FileSystem = 1,
    Remote = 2,
    All = -1,
}

/// <summary>A place that keeps the texts of all saved records.</summary>
internal interface ISaveProxy
{
    SaveType SaveType { get; }

    /// <summary>Takes the text of a saved record; nothing is kept before <see cref="SaveFinishAsync"/>.</summary>
    void SaveInfo(string text, StovanicSaveInfo info);

    /// <summary>Keeps the saved records whose texts were handed over before. Logs its failure and never fails itself.</summary>
    Task SaveFinishAsync();

    /// <summary>Finds the text of a saved record; nothing or an empty text when there is none.</summary>
    Task<string?> Load(StovanicSaveInfo info);

    Task DeleteAll();
}
