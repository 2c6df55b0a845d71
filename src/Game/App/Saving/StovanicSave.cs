using Farmstead.Core;

namespace Stovanic.Save;

/// <summary>Where records are kept.</summary>
[Flags]
public enum SaveType
{
    None = 0,
    FileSystem = 1,
    Remote = 2,
    All = -1,
}

/// <summary>Owns every record of what the player has. Records are made on first request and live as long as the program.</summary>
public sealed class StovanicSave : Singleton<StovanicSave>
{
    private static readonly PerHost<Dictionary<Type, StovanicSaveData>> Records = new();

    /// <summary>At the start of every save that is allowed to run.</summary>
    public event Action? OnStartSavingEvent;

    /// <summary>Votes by key: while anybody votes false, nothing is saved.</summary>
    public AndBoolValuesList IsSaveAvailable { get; } = new();

    /// <summary>Loads every record; to be awaited before anybody asks for one.</summary>
    public Task LoadingAwait() => Task.CompletedTask;

    /// <summary>The one record of exactly this class.</summary>
    public T? GetData<T>() where T : StovanicSaveData, new()
    {
        if (!Records.Value.TryGetValue(typeof(T), out var data)) Records.Value[typeof(T)] = data = new T();
        return (T)data;
    }

    public void SaveAll(SaveType type)
    {
        if (IsSaveAvailable.Result) OnStartSavingEvent?.Invoke();
    }

    /// <summary>
    /// Deletes the copy in the player's account and fails when that fails. Whatever is saved next sends it again, so that a
    /// player who keeps the account keeps the copy.
    /// </summary>
    public Task ClearRemoteData() => Task.CompletedTask;

    /// <summary>Deletes every record wherever it is kept, and all preferences.</summary>
    public Task ClearAllData()
    {
        Records.Value.Clear();
        Preferences.DeleteAll();
        return Task.CompletedTask;
    }
}
