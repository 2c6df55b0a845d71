using System.Runtime.InteropServices;

namespace Farmstead.Core;

/// <summary>
/// A dictionary for what is saved under keys: reading a key that is missing adds it. Declare variables by this class, since
/// the plain dictionary's reading fails instead, and read no new key while going through the entries.
/// </summary>
public class SafeDictionary<TKey, TValue> : Dictionary<TKey, TValue> where TKey : notnull
{
    public new TValue this[TKey key]
    {
        get => GetValueSave(key, default!);
        set => base[key] = value;
    }

    public TValue GetValueSave(TKey key, TValue defaultValue)
    {
        ref var value = ref CollectionsMarshal.GetValueRefOrAddDefault(this, key, out var isThere);
        if (!isThere) value = defaultValue;
        return value!;
    }
}
