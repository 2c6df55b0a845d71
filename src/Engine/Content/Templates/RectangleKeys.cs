/*
 * Turns the "rect" tables of content files into anchors, pivot, size and position of a Rectangle.
 * Merge runs while a plan is put together and only combines tables, leaving the values in them
 * unread. Apply runs when ObjectBuilder places the object, reads the merged table and computes
 * each axis on its own. Mistakes are reported and replaced by defaults, so a bad value does not
 * stop the building.
 */
namespace Farmstead.Engine;

/// <summary>Reads "rect" in a content file, which says where and how large an object lies on a canvas.</summary>
internal sealed class RectangleKeys(ValueReader values, MistakeList mistakes)
{
    private const string Fill = "fill";

    private static readonly string[] Keys = ["anchor", "offset", "pivot", "size", "margin", "anchors"];

    /// <summary>
    /// Merges two descriptions of a rectangle key by key. A new anchor forgets the old offset and margin; "fill" forgets
    /// everything.
    /// </summary>
    public static TableNode Merge(TableNode? old, Node value, MistakeList mistakes)
    {
        // An empty table has no size, so Apply later stretches the object over both axes without
        // margins.
        if (value is TextNode { Text: Fill }) return TableNode.At(value);
        if (value is not TableNode keys)
        {
            mistakes.Add(value, $"Expected an object or \"fill\", not {value.Kind}.");
            return old ?? TableNode.At(value);
        }
        foreach (var (key, _) in keys.Entries)
            if (!Keys.Contains(key.Text, StringComparer.OrdinalIgnoreCase))
                mistakes.Add(key, $"\"rect\" has no key \"{key.Text}\".{Nearest.Hint(key.Text, Keys)}");
        // Only the old table loses these keys: an offset or margin written beside the new anchor
        // survives the merge.
        if (keys.Find("anchor") is not null) old = old?.Without("offset", "margin");
        return old is null ? keys : old.With(keys);
    }

    /// <summary>
    /// ObjectBuilder may call this twice on one rectangle, wide form first, so every property is
    /// written anew, even for an empty table.
    /// </summary>
    public void Apply(Rectangle target, TableNode rect)
    {
        var alignment = Read(rect, "anchor", Alignment.Center);
        // The vertical share is turned over: a share of 0 before gives y = 1.
        var anchor = new Vector2(alignment.ShareBefore(0), 1 - alignment.ShareBefore(1));
        var pivot = Read(rect, "pivot", anchor);
        var offset = Read(rect, "offset", Vector2.Zero);
        var margin = Read(rect, "margin", default(Insets));
        var shares = Read<Vector4?>(rect, "anchors", null);

        target.Pivot = pivot;
        for (var axis = 0; axis < 2; axis++)
        {
            var size = SizeAlong(axis, rect);
            var (min, max) = size is null ? (0, 1) : (anchor[axis], anchor[axis]);
            // Explicit anchors replace the pair for both axes, as minimum x, minimum y, maximum x,
            // maximum y; size and margin still count.
            if (shares is { } share) (min, max) = (share[axis], share[axis + 2]);
            // A rectangle keeps a margin only along an axis on which it fills its parent.
            var (before, after) = axis == 0 ? (margin.Left, margin.Right) : (margin.Bottom, margin.Top);
            if (size is not null) (before, after) = (0, 0);
            // With margins 10 and 30 and pivot 0.5, the size delta is -40 and the shift 5 - 15 =
            // -10.
            var shift = before * (1 - pivot[axis]) - after * pivot[axis];
            Place(target, axis, min, max, size ?? -before - after, offset[axis] + shift);
        }
    }

    private static void Place(Rectangle target, int axis, float min, float max, float delta, float offset)
    {
        target.AnchorMin = With(target.AnchorMin, min);
        target.AnchorMax = With(target.AnchorMax, max);
        target.SizeDelta = With(target.SizeDelta, delta);
        target.AnchoredPosition = With(target.AnchoredPosition, offset);

        Vector2 With(Vector2 old, float value) => axis == 0 ? old with { X = value } : old with { Y = value };
    }

    private T Read<T>(TableNode rect, string key, T missing) =>
        rect.Find(key) is { } node && values.TryRead<T>(node, out var value) ? value : missing;

    /// <summary>The size of a rectangle along an axis; none fills the parent.</summary>
    private float? SizeAlong(int axis, TableNode rect)
    {
        // Without "size" both axes fill the parent.
        if (rect.Find("size") is not { } size) return null;
        if (size is not ListNode { Items: { Count: 2 } sides })
        {
            mistakes.Add(size, $"Expected a width and a height such as [280, 110] or [\"fill\", 110], not {size.Kind}.");
            return null;
        }
        if (sides[axis] is NumberNode number) return (float)number.Value;
        if (sides[axis] is not TextNode { Text: Fill })
            mistakes.Add(sides[axis], $"Expected a number or \"fill\", not {sides[axis].Kind}.");
        return null;
    }
}
