namespace Farmstead.Outside;

/// <summary>
/// Reads what versions of the game before the present records have saved, once, when this one starts for the first time.
/// </summary>
public interface ILegacySaves
{
    /// <summary>The name that stands for the old save file with everything that had no file of its own.</summary>
    const string CommonFile = "";

    /// <summary>The value under a key of an old save file, or the default when either is missing.</summary>
    /// <exception cref="InvalidOperationException">The value is of another type.</exception>
    T Load<T>(string key, string file, T defaultValue);
}

/// <summary>Stands in for the saves of an earlier game where there never was one: nothing is found in them.</summary>
public sealed class NoLegacySaves : ILegacySaves
{
    public T Load<T>(string key, string file, T defaultValue) => defaultValue;
}
