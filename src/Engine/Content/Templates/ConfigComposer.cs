namespace Farmstead.Engine;

/// <summary>
/// Puts the fields of config assets together: those of the asset that a config is built on, the config's own ones, and "set",
/// which comes last.
/// </summary>
internal sealed class ConfigComposer(ContentFiles files, MistakeList mistakes)
{
    private readonly Dictionary<string, TableNode?> _configs = [];
    private readonly BaseChain _chain = new(mistakes);
    private readonly FieldEditor _fields = new(mistakes);

    /// <summary>A config's class and fields; none when it cannot be read.</summary>
    public TableNode? Find(string asset)
    {
        if (_configs.TryGetValue(asset, out var known)) return known;
        _chain.Begin(asset);
        var config = Compose(files.Find(asset));
        _chain.End();
        return _configs[asset] = config;
    }

    public void ForgetAll() => _configs.Clear();

    private TableNode? Compose(Node? written)
    {
        // A content file may write a class without fields of its own as its name alone.
        if (written is TextNode name) return TableNode.OfClass(name);
        if (written is not TableNode own)
        {
            if (written is not null) mistakes.Add(written, $"An asset is an object, not {written.Kind}.");
            return null;
        }
        var whole = own.Without("use", "set");
        if (own.Find("use") is { } use)
        {
            if (FindBase(use) is not { } found) return null;
            whole = found.With(whole).MovedTo(own);
        }
        return own.Find("set") is { } set ? Set(whole, set) : whole;
    }

    private TableNode? FindBase(Node use)
    {
        if (_chain.FindBase(use, "an asset such as \"@Folder/Name\"") is not { } path) return null;
        if (files.Lacks(path)) mistakes.Add(use, $"There is no asset {path}.{Nearest.Hint(path, files.FindAll())}");
        files.Bases.Add(path);
        return Find(path);
    }

    private TableNode Set(TableNode whole, Node set)
    {
        if (set is not TableNode places)
        {
            mistakes.Add(set, $"Expected an object with places as keys, not {set.Kind}.");
            return whole;
        }
        foreach (var (key, value) in places.Entries)
        {
            if (Place.Parse(key.Text) is { Owner.Length: > 0 } place)
                whole = _fields.Replace(whole, [new PlaceStep(place.Owner, false), .. place.Steps], key, value);
            else mistakes.Add(key, $"\"{key.Text}\" is no place; places look like \"groups[0].price\".");
        }
        return whole;
    }
}
