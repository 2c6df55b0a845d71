namespace Farmstead.Engine;

/// <summary>The layers that objects can lie on. An object's layer is a number, and a mask has the bits of several.</summary>
public static class Layers
{
    public const int Default = 0;

    /// <summary>The layer of objects that hear of the pointer, but do not keep taps from the level beneath.</summary>
    public const int IgnoreRaycast = 1;

    public const int Character = 2;

    private static readonly string[] Names = [LayerNames.Default, LayerNames.IgnoreRaycast, LayerNames.Character];

    /// <summary>The number of a layer, whether or not its name is written with spaces; -1 for an unknown one.</summary>
    public static int Find(string name) => Array.FindIndex(Names, known => known.Replace(" ", "") == name.Replace(" ", ""));

    internal static IReadOnlyList<string> All => Names;

    /// <summary>The name of a layer; empty for a number without a layer.</summary>
    public static string NameOf(int layer) => layer >= 0 && layer < Names.Length ? Names[layer] : "";
}

/// <summary>The names of all layers.</summary>
public static class LayerNames
{
    public const string Default = "Default";
    public const string IgnoreRaycast = "Ignore Raycast";
    public const string Character = "Character";
}
