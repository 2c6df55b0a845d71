using System.Collections;

namespace Farmstead.Engine;

/// <summary>
/// Finds what references mean: "@path" an asset, "#name" an object of the same file or a component on it, and [x, y] a new object
/// there.
/// </summary>
internal sealed class ReferenceReader(AssetReader assets, ContentFiles files, ClassNames classes, MistakeList mistakes)
{
    /// <summary>Places of a level lie nearer to its middle than this, in its units, along each axis.</summary>
    private const double FarthestPlace = 50;

    private const string All = "/*";

    private readonly Dictionary<(string File, string Key), List<string>> _orders = [];

    /// <summary>Whether a value in a content file can only be a reference to an asset, in a field of that type.</summary>
    public bool Handles(Node node, Type type)
    {
        if (IsLink(type)) return node is TextNode { Text: ['@', ..] };
        if (typeof(ConfigAsset).IsAssignableFrom(type))
            return node is TextNode text && (text.Text.StartsWith('@') || !typeof(IPlainValue).IsAssignableFrom(type));
        return typeof(EngineObject).IsAssignableFrom(type) || (type.IsAbstract && node is TextNode { Text: ['@' or '#', ..] });
    }

    public bool TryRead(Node node, Type type, in Site site, ValueReader values, out object? value)
    {
        value = node switch
        {
            TextNode { Text: ['@', ..] } text => IsLink(type) ? Link(text, type) : FindAsset(text, type),
            TextNode { Text: ['#', ..] } text => FindObject(text, type, site),
            ListNode { Items: [NumberNode x, NumberNode y] } => MakePoint(x, y, type, site, values),
            _ => null,
        };
        // A reference to an asset or object that leads nowhere was already reported with its name, so it is not reported
        // again.
        if (value is null && node is not TextNode { Text: ['@' or '#', ..] })
            mistakes.Add(node, $"Expected {Words.Expected(type)}, not {node.Kind}.");
        return value is not null;
    }

    /// <summary>
    /// Adds all assets of a folder ("@Folder/*") or all children of an object ("#name/*") to a list; false for any other value.
    /// </summary>
    public bool TryReadAll(Node node, Type type, in Site site, IList items)
    {
        if (node is not TextNode text || !text.Text.EndsWith(All, StringComparison.Ordinal)) return false;
        if (!typeof(EngineObject).IsAssignableFrom(type) && !type.IsInterface && !IsLink(type)) return false;
        if (text.Text.StartsWith('@')) AddAssets(text, type, items);
        else if (text.Text.StartsWith('#')) AddChildren(text, type, site, items);
        else return false;
        return true;
    }

    /// <summary>Counts the assets that come before one in an order; none where the order does not name it, which is reported.</summary>
    public int? CountBefore(TextNode text, CountedAttribute order)
    {
        // The text of files is forgotten again and again, while content goes on to name places.
        if (!_orders.TryGetValue((order.File, order.Key), out var all))
            _orders.Add((order.File, order.Key), all = files.Find(order.File) is { } written ? [.. FindIn(written, order.Key)] : []);
        var count = all.IndexOf(text.AssetPath);
        if (count >= 0) return count;
        mistakes.Add(text, $"{order.File} does not name {text.AssetPath}.{Nearest.Hint(text.AssetPath, all)}");
        return null;
    }

    /// <summary>Reports the name of a drawing that no picture's file has.</summary>
    public void CheckDrawing(TextNode name)
    {
        var all = files.Pictures.Select(static path => path[(path.LastIndexOf('/') + 1)..]);
        if (!all.Contains(name.Text)) mistakes.Add(name, $"There is no drawing {name.Text}.{Nearest.Hint(name.Text, all)}");
    }

    private static IEnumerable<string> FindIn(Node written, string key) => written switch
    {
        TableNode table => table.Entries.SelectMany(entry =>
            entry.Value is TextNode text && entry.Key.Text.Equals(key, StringComparison.OrdinalIgnoreCase)
                ? [text.AssetPath] : FindIn(entry.Value, key)),
        ListNode list => list.Items.SelectMany(item => FindIn(item, key)),
        _ => [],
    };

    private static bool IsLink(Type type) => typeof(IAssetLink).IsAssignableFrom(type);

    private static object? Fit(EngineObject found, Type type) =>
        type.IsInstanceOfType(found) ? found : (found as SceneObject)?.Get(type);

    private void AddAssets(TextNode text, Type type, IList items)
    {
        var folder = text.AssetPath[..^All.Length];
        var count = items.Count;
        foreach (var path in files.FindIn(folder))
        {
            if (IsLink(type)) items.Add(LinkTo(path, type));
            else if (assets.Find(path) is { } asset && Fit(asset, type) is { } fitting) items.Add(fitting);
            else continue;
            files.Asked.Add(path);
        }
        if (items.Count == count) mistakes.Add(text, $"No {(IsLink(type) ? "asset" : Words.Name(type))} lies in {folder}.");
    }

    private void AddChildren(TextNode text, Type type, in Site site, IList items)
    {
        if (Find(text, text.Text[1..^All.Length], site) is not { } parent) return;
        foreach (var child in parent.Object.Children)
        {
            if (Fit(site.Tree!.Objects[child], type) is { } fitting) items.Add(fitting);
            else if (!child.IsIncomplete) mistakes.Add(text, $"{child.Name} has no {Words.Name(type)}.");
        }
    }

    private IAssetLink? Link(TextNode text, Type type)
    {
        var path = text.AssetPath;
        files.Asked.Add(path);
        // Only a check reads whatever links lead to: the game's first links lead to all of its places and windows.
        if ((!assets.IsChecking && files.HasFile(path)) || !files.Lacks(path)) return LinkTo(path, type);
        ReportMissing(text, path);
        return null;
    }

    private static IAssetLink LinkTo(string path, Type type)
    {
        var link = (IAssetLink)AuthoredType.Of(type).Create();
        link.AssetGuid = GuidsFile.IdOf(path);
        return link;
    }

    private object? FindAsset(TextNode text, Type type)
    {
        var path = text.AssetPath;
        if (type == typeof(Sprite) && !files.Pictures.Contains(path))
        {
            mistakes.Add(text, $"There is no picture {path}.{Nearest.Hint(path, files.Pictures)}");
            // The game goes on with a striped square in place of the missing picture.
            return assets.IsChecking ? null : EngineHost.Current.Drawing.Pictures.Get(path);
        }
        files.Asked.Add(path);
        if (assets.Find(path) is not { } asset)
        {
            if (files.Lacks(path)) ReportMissing(text, path);
            return null;
        }
        if (Fit(asset, type) is { } fitting) return fitting;
        if (asset is not SceneObject) mistakes.Add(text, $"{path} is a {Words.Name(asset.GetType())}, not a {Words.Name(type)}.");
        else if (!assets.IsIncomplete(path)) mistakes.Add(text, $"{path} has no {Words.Name(type)} on its root.");
        return null;
    }

    private void ReportMissing(TextNode text, string path) =>
        mistakes.Add(text, $"There is no asset {path}.{Nearest.Hint(path, files.FindAll())}");

    private object? FindObject(TextNode text, Type type, in Site site)
    {
        if (Find(text, text.Text[1..], site) is not { } found) return null;
        var target = site.Tree!.Objects[found.Object];
        if (found.Component is { } component && type.IsInstanceOfType(site.Tree.Components.GetValueOrDefault(component)))
            return site.Tree.Components[component];
        if (Fit(target, type) is not { } fitting)
        {
            if (!found.Object.IsIncomplete) mistakes.Add(text, $"{found.Object.Name} has no {Words.Name(type)}.");
            return null;
        }
        if (fitting is Component first && target.Components.Count(c => c.GetType() == first.GetType()) > 1)
            mistakes.Add(text, $"{found.Object.Name} has {Words.Name(first.GetType())} twice: give one a name with \"as\".");
        return fitting;
    }

    private Named? Find(TextNode text, string path, in Site site)
    {
        if (site.Plan is null || Scope.Of(site.Plan, text.Source) is not { } scope)
        {
            mistakes.Add(text, "Only objects have names to refer to; an asset is written \"@path\".");
            return null;
        }
        return new NameSearch(scope, mistakes).Find(site.Plan, path, text);
    }

    private object? MakePoint(NumberNode x, NumberNode y, Type type, in Site site, ValueReader values)
    {
        if (site.Object is not { } owner) return null;
        if (owner.Rectangle is null && Math.Max(Math.Abs(x.Value), Math.Abs(y.Value)) > FarthestPlace)
            mistakes.Add(x, $"No level is as large as that: [{x.Value}, {y.Value}] is out of everybody's reach.");
        var point = new SceneObject(site.Key, null, owner.Rectangle is not null);
        owner.AttachChild(point);
        point.Transform.LocalPosition = new Vector3((float)x.Value, (float)y.Value, 0);
        if (Fit(point, type) is { } fitting) return fitting;
        if (type.IsAbstract || classes.Make(type, x) is not Component component) return null;
        point.Attach(component);
        values.Fill(component, TableNode.At(x), new Site(null, null, Asset: site.Asset));
        return component;
    }
}
