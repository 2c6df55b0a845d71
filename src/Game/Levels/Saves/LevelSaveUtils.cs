namespace Farmstead.Levels;

/// <summary>Reads the saved guests or staff of a level one by one.</summary>
public static class LevelSaveUtils
{
    public static List<T>? Load<T>(Dictionary<string, ContainerSaveData<T>> saves, string containerId) =>
        saves.GetValueOrDefault(containerId)?.Saves;

    /// <summary>Finds the first of several saved guests or employees, who stays in the list.</summary>
    public static bool TryPeek<T>(List<T>? saves, out T save) where T : struct
    {
        save = saves is { Count: > 0 } ? saves[0] : default;
        return saves is { Count: > 0 };
    }

    /// <summary>Finds the first person in a list from the save, and takes them off the list.</summary>
    public static bool TryPop<T>(List<T>? saves, out T save) where T : struct
    {
        if (!TryPeek(saves, out save)) return false;
        saves!.RemoveAt(0);
        return true;
    }
}
