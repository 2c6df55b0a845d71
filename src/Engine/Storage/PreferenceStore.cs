namespace Farmstead.Engine;

/// <summary>Whole numbers, decimals and texts by key, in one file of the data folder. Every write is stored at once.</summary>
public sealed class PreferenceStore
{
    internal PreferenceStore(string folder) { }

    public bool Has(string key) => throw new NotImplementedException();

    public int GetInt(string key, int missing = 0) => throw new NotImplementedException();

    public float GetFloat(string key, float missing = 0) => throw new NotImplementedException();

    public string GetText(string key, string missing = "") => throw new NotImplementedException();

    public void Set(string key, int value) => throw new NotImplementedException();

    public void Set(string key, float value) => throw new NotImplementedException();

    public void Set(string key, string value) => throw new NotImplementedException();

    public void Delete(string key) => throw new NotImplementedException();

    public void DeleteAll() => throw new NotImplementedException();
}
