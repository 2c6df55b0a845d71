namespace Farmstead.Engine;

/// <summary>The keys that every object in a content file has.</summary>
internal static class ObjectKeys
{
    public const string Name = "name";
    public const string Use = "use";
    public const string Instead = "instead";
    public const string With = "with";
    public const string Children = "children";
    public const string Knobs = "knobs";
    public const string Set = "set";
    public const string Rect = "rect";

    public static readonly IReadOnlyList<string> All =
        [Name, "active", "layer", "at", "turn", "scale", Rect, With, Children, Use, Instead, Knobs, Set];

    /// <summary>
    /// Sets a simple field that a content file gives an object, such as "name" or "active"; false for any other field.
    /// </summary>
    public static bool TrySet(ObjectPlan plan, string key, Node value, MistakeList mistakes)
    {
        switch (key.ToLowerInvariant())
        {
            case Name when value is TextNode name: plan.Name = name.Text; return true;
            case Name: mistakes.Add(value, $"Expected a name, not {value.Kind}."); return true;
            case "active": plan.Active = value; return true;
            case "layer": plan.Layer = value; return true;
            case "at": plan.At = value; return true;
            case "turn": plan.Turn = value; return true;
            case "scale": plan.Scale = value; return true;
            case Rect: plan.Rect = RectangleKeys.Merge(plan.Rect, value, mistakes); return true;
            default: return false;
        }
    }
}
