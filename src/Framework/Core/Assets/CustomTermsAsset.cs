namespace Farmstead.Core;

/// <summary>An asset that is the same in all languages, or the key under which the language files have its path.</summary>
[Authored]
public sealed class CustomTermsAsset<T> where T : EngineObject
{
    public string Key { get; set; } = "";

    public T? Asset { get; set; }

    /// <summary>Finds the asset, such as a picture, that a key of the language files names in the current language.</summary>
    public static T? Find(string key) => Texts.Has(key) ? Content.Load<T>(Texts.Get(key)) : null;

    /// <returns>True when the asset depends on the language.</returns>
    public bool GetAsset(out T? asset)
    {
        asset = Key.Length == 0 ? Asset : Find(Key);
        return Key.Length > 0;
    }
}
