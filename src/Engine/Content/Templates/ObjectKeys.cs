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
    public const string Wide = "wide";
    public const string Rect = "rect";

    public static readonly IReadOnlyList<string> All =
        [Name, "active", "layer", "at", "turn", "scale", Rect, With, Children, Use, Instead, Knobs, Set, Wide];

    /// <summary>What says which object it is, and not how it looks: that is the same in all windows.</summary>
    public static readonly IReadOnlyList<string> SameInAllForms = [Name, "layer", Use, Instead, Knobs, Wide];

    /// <summary>
    /// Sets a simple field that a content file gives an object, such as "name" or "active"; false for any other field.
    /// </summary>
    /// <param name="isWide">The value only holds in wide windows.</param>
    public static bool TrySet(ObjectPlan plan, string key, Node value, bool isWide, MistakeList mistakes)
    {
        switch (key.ToLowerInvariant())
        {
            case Name when value is TextNode name: plan.Name = name.Text; return true;
            case Name: mistakes.Add(value, $"Expected a name, not {value.Kind}."); return true;
            case "active": plan.Active = FormsNode.Write(plan.Active, value, isWide); return true;
            case "layer": plan.Layer = value; return true;
            case "at": plan.At = FormsNode.Write(plan.At, value, isWide); return true;
            case "turn": plan.Turn = FormsNode.Write(plan.Turn, value, isWide); return true;
            case "scale": plan.Scale = FormsNode.Write(plan.Scale, value, isWide); return true;
            case Rect: 
                plan.Rect = FormsNode.Write(plan.Rect, isWide, old => RectangleKeys.Merge(old, value, mistakes));
                return true;
            default: return false;
        }
    }
}
