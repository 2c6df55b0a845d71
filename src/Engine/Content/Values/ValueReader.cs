using System.Reflection;

namespace Farmstead.Engine;

/// <summary>Where a value is read for: "#" names start at its object.</summary>
/// <param name="Tree">The objects that names lead to; none in a config asset.</param>
/// <param name="Key">The field or the dictionary's key, which names what is made for it.</param>
/// <param name="IsText">Texts are shown to the player.</param>
/// <param name="Asset">What the asset that is read has written itself: there belongs what is missing.</param>
internal readonly record struct Site(ObjectTree? Tree, ObjectPlan? Plan, string Key = "", bool IsText = false, Node? Asset = null)
{
    public SceneObject? Object => Plan is null ? null : Tree?.Objects[Plan];
}

/// <summary>Turns what files say into fields: the type of a field decides how its value is read.</summary>
internal sealed partial class ValueReader(ClassNames classes, ReferenceReader references, MistakeList mistakes)
{
    private readonly MissingFields _missing = new(mistakes);
    private List<(object Target, Node Written)> _filled = [];

    public bool TryRead<T>(Node node, out T value)
    {
        var isRead = TryRead(node, typeof(T), default, null, out var read);
        value = isRead ? (T)read! : default!;
        return isRead;
    }

    /// <summary>Writes the fields of an object. Those that are left out keep the class's value.</summary>
    public void Fill(object target, TableNode fields, in Site site)
    {
        var type = AuthoredType.Of(target.GetType());
        var written = new HashSet<AuthoredField>();
        TableNode? rest = null;
        foreach (var (key, value) in fields.Entries)
        {
            if (key.Text == "class") continue;
            if (type.Find(key.Text) is { IsRest: false } field)
            {
                if (!written.Add(field)) mistakes.Add(key, $"\"{key.Text}\" is written twice.");
                else Set(target, field, value, site);
            }
            else if (type.Rest is not null) rest = (rest ?? TableNode.At(fields)).With(key, value);
            else mistakes.Add(key, type.Lacks(key.Text));
        }
        if (rest is not null) Set(target, type.Rest!, rest, site);
        foreach (var field in type.Fields)
            if (!written.Contains(field)) SetMissing(target, field, fields, site);
        Finish(target, fields);
    }

    /// <summary>What was filled and wants to know, or to check itself, in the order in which it was finished.</summary>
    public IReadOnlyList<(object Target, Node Written)> TakeFilled()
    {
        var taken = _filled;
        _filled = [];
        return taken;
    }

    private void Finish(object filled, Node written)
    {
        // A struct is copied into its field and could not be told later.
        if (filled is ILoaded loaded && filled.GetType().IsValueType) loaded.OnLoaded();
        else if (filled is ILoaded or ISelfChecking) _filled.Add((filled, written));
    }

    private void Set(object target, AuthoredField field, Node value, in Site site)
    {
        var own = site with { Key = field.Key, IsText = field.IsText };
        if (value is NoneNode && field.IsRequired)
        {
            Refuse(value, field.Type);
            return;
        }
        if (!TryRead(value, field.Type, own, field.Get(target), out var read)) return;
        try
        {
            field.Set(target, read);
        }
        catch (TargetInvocationException exception)
        {
            mistakes.Add(value, $"{Words.Name(target.GetType())} refuses this: {exception.InnerException!.Message}");
        }
    }

    /// <summary>
    /// The own object's component where the field asks for it; what is never empty is there with its defaults, or must be given.
    /// </summary>
    private void SetMissing(object target, AuthoredField field, Node written, in Site site)
    {
        if (field.Type.IsValueType || field.Get(target) is not null) return;
        if (field.IsOwn) field.Set(target, site.Object?.Get(field.Type));
        else if (field.IsRequired && field.Type != target.GetType() && EmptyOf(field.Type, written) is { } empty)
            Set(target, field, empty, site);
        if (field.IsRequired && field.Get(target) is null) _missing.Add(target, field, written, site);
    }

    private static Node? EmptyOf(Type type, Node place)
    {
        if (type == typeof(string)) return new TextNode("", place.Source, place.Line, place.Column);
        if (PlainValues.Has(type) || typeof(EngineObject).IsAssignableFrom(type)) return null;
        if (CollectionTypes.ItemOf(type) is not null) return new ListNode([], place.Source, place.Line, place.Column);
        if (CollectionTypes.EntryOf(type) is not null) return TableNode.At(place);
        return type.IsAbstract || AuthoredType.Of(type).Fields.Count == 0 ? null : TableNode.At(place);
    }

    private bool TryRead(Node node, Type type, in Site site, object? old, out object? value)
    {
        value = null;
        var inner = Nullable.GetUnderlyingType(type);
        type = inner ?? type;
        if (node is NoneNode) return inner is not null || !type.IsValueType || Refuse(node, type);
        if (type.IsEnum) return node is TextNode choice ? TryReadEnum(choice, type, out value) : Refuse(node, type);
        if (type == typeof(Type)) return node is TextNode name ? (value = classes.FindAny(name)) is not null : Refuse(node, type);
        if (PlainValues.Has(type))
        {
            if (site.IsText && node is TextNode text) CheckText(text);
            return (value = PlainValues.Read(node, type)) is not null || Refuse(node, type);
        }
        if (references.Handles(node, type)) return references.TryRead(node, type, site, this, out value);
        if (CollectionTypes.EntryOf(type) is var (keyType, valueType))
            return TryReadDictionary(node, type, keyType, valueType, site, out value);
        if (CollectionTypes.ItemOf(type) is { } itemType) return TryReadList(node, type, itemType, site, out value);
        return TryReadObject(node, type, site, old, out value);
    }

    private bool TryReadEnum(TextNode node, Type type, out object? value)
    {
        value = null;
        // Numbers would be understood as well, but say nothing to a reader.
        foreach (var name in node.Text.Split(',', StringSplitOptions.TrimEntries))
        {
            if (Enum.GetNames(type).Contains(name, StringComparer.OrdinalIgnoreCase)) continue;
            mistakes.Add(node, $"{Words.Name(type)} has no \"{name}\".{Nearest.Hint(name, Enum.GetNames(type))}");
            return false;
        }
        if (node.Text.Contains(',') && !type.IsDefined(typeof(FlagsAttribute), false))
        {
            mistakes.Add(node, $"Only one {Words.Name(type)} can stand here.");
            return false;
        }
        value = Enum.Parse(type, node.Text, ignoreCase: true);
        return true;
    }

    /// <summary>Small words joined by _ are keys of the language files.</summary>
    private void CheckText(TextNode node)
    {
        var text = node.Text;
        if (!text.Contains('_') || !text.All(static c => c == '_' || char.IsAsciiLetterLower(c) || char.IsAsciiDigit(c))) return;
        if (Texts.Languages.Count == 0) mistakes.Add(new Mistake("Texts", 1, 1, "There is no language: this folder needs one with its texts, such as \"en\"."));
        else if (!Texts.Has(text) && !Texts.IsIncomplete) mistakes.Add(node, $"No language file has the text \"{text}\".{Nearest.Hint(text, Texts.Keys)}");
    }

    private bool Refuse(Node node, Type wanted)
    {
        mistakes.Add(node, $"Expected {Words.Expected(wanted)}, not {node.Kind}.");
        return false;
    }
}
