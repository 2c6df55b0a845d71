namespace Farmstead.Engine;

/// <summary>The assets that are being put together just now, each because the one before it builds on it.</summary>
internal sealed class BaseChain(MistakeList mistakes)
{
    private readonly List<string> _assets = [];

    /// <summary>The path of the asset that is put together from its templates at the moment; empty for a scene.</summary>
    public string Current => _assets.Count > 0 ? _assets[^1] : "";

    public void Begin(string asset) => _assets.Add(asset);

    public void End() => _assets.RemoveAt(_assets.Count - 1);

    /// <summary>
    /// The path of the asset that a "use" in a content file builds on; none when it names no asset, or one that would build on
    /// itself.
    /// </summary>
    /// <param name="expected">What belongs in the place, for a designer who wrote something else.</param>
    public string? FindBase(Node use, string expected)
    {
        if (use is not TextNode { Text: ['@', ..] } reference)
        {
            mistakes.Add(use, $"Expected {expected}, not {use.Kind}.");
            return null;
        }
        var path = reference.AssetPath;
        if (!_assets.Contains(path)) return path;
        var circle = string.Join(" uses ", _assets.SkipWhile(asset => asset != path).Append(path));
        mistakes.Add(use, $"{path} builds on itself: {circle}.");
        return null;
    }
}
