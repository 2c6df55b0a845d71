using System.Collections;
using System.Globalization;
using System.Reflection;

namespace Farmstead.Engine;

/// <summary>
/// The field that a content value is read for, and the object that it belongs to: there the search for "#" names starts.
/// </summary>
/// <param name="Tree">The objects that names lead to; none in a config asset.</param>
/// <param name="Key">The field or the dictionary's key, which names what is made for it.</param>
/// <param name="Field">Says by its marks which values can stand there; none where any can.</param>
/// <param name="Asset">What the asset that is read has written itself: there belongs what is missing.</param>
internal readonly record struct Site(
    ObjectTree? Tree, ObjectPlan? Plan, string Key = "", AuthoredField? Field = null, Node? Asset = null)
{
    public SceneObject? Object => Plan is null ? null : Tree?.Objects[Plan];
}

/// <summary>Turns what content files say into fields of objects: the type of a field decides how its value is read.</summary>
internal sealed class ValueReader(ClassNames classes, ReferenceReader references, MistakeList mistakes)
{
    private readonly MissingFields _missing = new(mistakes);
    private List<(object Target, Node Written)> _filled = [];

    /// <summary>Takes the links of which it is known what they must lead to; none while nobody checks content.</summary>
    public List<(TextNode Written, Type Wanted)>? Links { get; set; }

    /// <summary>The names of skins that were read while content is checked: figures may be read later.</summary>
    public List<TextNode> Skins { get; } = [];

    private bool IsChecking => Links is not null;

    public bool TryRead<T>(Node node, out T value)
    {
        var isRead = TryRead(node, typeof(T), default, null, out var read);
        value = isRead ? (T)read! : default!;
        return isRead;
    }

    /// <summary>
    /// Fills the fields of an object from a content file. Fields that the file leaves out keep the class's value.
    /// </summary>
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

    /// <summary>Reads what a field that is filled already holds in wide windows; a mistake is reported.</summary>
    public bool TryReadOther(object target, TextNode key, Node? written, in Site site, out object? narrow, out object? wide)
    {
        narrow = wide = null;
        if (written is null || AuthoredType.Of(target.GetType()).Find(key.Text) is not { } field) return false;
        narrow = field.Get(target);
        // The other value begins with a copy of its own: a struct is filled where it lies.
        if (written is not NoneNode || !field.IsRequired)
            return TryRead(written, field.Type, SiteOf(field, site), field.Get(target), out wide);
        return Refuse(written, field.Type);
    }

    /// <summary>
    /// The objects filled from content files that want to know that they were read, or to check themselves, in the order in
    /// which they were finished.
    /// </summary>
    public IReadOnlyList<(object Target, Node Written)> TakeFilled()
    {
        var taken = _filled;
        _filled = [];
        return taken;
    }

    private void Finish(object filled, Node written)
    {
        // A struct is told at once that it was read from a file: it is then copied into its field, where a later call would no
        // longer reach it.
        if (filled is ILoaded loaded && filled.GetType().IsValueType) loaded.OnLoaded();
        else if (filled is ILoaded or ISelfChecking or ICheckedAmongAll) _filled.Add((filled, written));
    }

    private void Set(object target, AuthoredField field, Node value, in Site site)
    {
        if (value is NoneNode && field.IsRequired)
        {
            Refuse(value, field.Type);
            return;
        }
        if (!TryRead(value, field.Type, SiteOf(field, site), field.Get(target), out var read)) return;
        if (IsChecking && field.IsNeeded && AuthoredField.IsEmpty(read))
            mistakes.Add(value, $"\"{field.Key}\" needs {Words.Needed(field.Type)}.");
        if (IsChecking && field.FindFall(read) is { } fall) mistakes.Add(value, fall);
        if (field.LinkedType is { } wanted && value is TextNode { Text: ['@', ..] } link) Links?.Add((link, wanted));
        try
        {
            field.Set(target, read);
        }
        catch (TargetInvocationException exception)
        {
            mistakes.Add(value, $"{Words.Name(target.GetType())} refuses this: {exception.InnerException!.Message}");
        }
    }

    private static Site SiteOf(AuthoredField field, in Site site) =>
        site with { Key = field.Key, Field = field };

    /// <summary>
    /// Sets a field that the content file leaves out. Some fields take the component of their class on the same object; a field
    /// that is never empty gets its defaults, or must be given.
    /// </summary>
    private void SetMissing(object target, AuthoredField field, Node written, in Site site)
    {
        if (field.IsNeeded && IsChecking && AuthoredField.IsEmpty(field.Get(target))) _missing.Add(target, field, written, site);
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
            if (node is TextNode { Text: ['@', ..] } counted && site.Field?.Counted is { } order)
                return (value = references.CountBefore(counted, order)) is not null;
            if (node is TextNode text && site.Field is { } field) CheckWritten(text, type, field, old);
            return (value = PlainValues.Read(node, type)) is not null ? MakesSense(node, value, site) : Refuse(node, type);
        }
        if (references.Handles(node, type)) return references.TryRead(node, type, site, this, out value);
        if (CollectionTypes.EntryOf(type) is var (keyType, valueType))
            return TryReadDictionary(node, type, keyType, valueType, site, out value);
        if (CollectionTypes.ItemOf(type) is { } itemType) return TryReadList(node, type, itemType, site, out value);
        return TryReadObject(node, type, site, old, out value) && (value is not IRange || MakesSense(node, value, site));
    }

    /// <summary>Looks for what the field does not want of a text, such as a key that no language knows.</summary>
    private void CheckWritten(TextNode text, Type type, AuthoredField field, object? old)
    {
        if (field.IsText)
        {
            CheckText(text);
            if (IsChecking && old is string usual) CheckPlaceholders(text, usual);
        }
        if (field.Words is { } words) CheckWord(text, words);
        if (!IsChecking) return;
        if (field.IsDrawing && type == typeof(string)) references.CheckDrawing(text);
        if (field.IsSkin) Skins.Add(text);
    }

    private bool MakesSense(Node node, object value, in Site site)
    {
        if (IsChecking && value is Curve curve && node is ListNode written && curve.Keys.Count < written.Items.Count)
            mistakes.Add(node, "Two keys of this curve have the same time: only the first one counts.");
        if (site.Field?.FindMistake(value) is not { } complaint) return true;
        mistakes.Add(node, complaint);
        return false;
    }

    private bool TryReadEnum(TextNode node, Type type, out object? value)
    {
        value = null;
        // The runtime would accept numbers for named values as well, but numbers say nothing to the reader of a content file.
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

    /// <summary>Checks a text that players see: small words, also joined by _, are keys of the language files.</summary>
    private void CheckText(TextNode node)
    {
        var text = node.Text;
        if (text.Length < 2 || !text.All(static c => c == '_' || char.IsAsciiLetterLower(c) || char.IsAsciiDigit(c))) return;
        if (!text.Contains('_') && (!IsChecking || text.Any(char.IsAsciiDigit))) return;
        if (Texts.Languages.Count == 0)
            mistakes.Add(
                new Mistake("Texts", 1, 1, "There is no language: this folder needs one with its texts, such as \"en\"."));
        else if (!Texts.Has(text) && !Texts.IsIncomplete)
            mistakes.Add(node, $"No language file has the text \"{text}\".{Nearest.Hint(text, Texts.Keys)}");
    }

    /// <summary>The words that a class has by itself show what it fills into those of a content file.</summary>
    private void CheckPlaceholders(TextNode node, string usual)
    {
        var filled = Placeholders.FindIn(Texts.Get(usual));
        if (filled.Count > 0 && Placeholders.FindIn(Texts.Get(node.Text)).Count == 0)
            mistakes.Add(node, $"This text has no place for {Placeholders.Show(filled)}: players would not read what the game fills in.");
    }

    private void CheckWord(TextNode node, Type type)
    {
        if (node.Text.Length == 0) return;
        var words = type.GetFields().Where(static field => field.IsLiteral).Select(static field => (string)field.GetRawConstantValue()!);
        if (!words.Contains(node.Text)) mistakes.Add(node, $"{Words.Name(type)} has no \"{node.Text}\".{Nearest.Hint(node.Text, words)}");
    }

    private bool Refuse(Node node, Type wanted)
    {
        mistakes.Add(node, $"Expected {Words.Expected(wanted)}, not {node.Kind}.");
        return false;
    }

    private bool TryReadList(Node node, Type type, Type itemType, in Site site, out object? value)
    {
        value = null;
        if (node is not ListNode written) return Refuse(node, type);
        var items = CollectionTypes.MakeList(type, itemType);
        foreach (var item in written.Items)
        {
            if (references.TryReadAll(item, itemType, site, items)) continue;
            if (!TryRead(item, itemType, site, null, out var read)) continue;
            if (IsChecking) CheckDouble(item, read, items);
            items.Add(read);
        }
        value = items;
        if (!type.IsArray) return true;
        var array = Array.CreateInstance(itemType, items.Count);
        items.CopyTo(array, 0);
        value = array;
        return true;
    }

    private void CheckDouble(Node item, object? read, IList others)
    {
        if (read is ConfigAsset { AssetPath.Length: > 0 } asset)
        {
            if (others.Contains(asset)) mistakes.Add(item, $"{asset.AssetPath} stands in this list already.");
            return;
        }
        if (read is null) return;
        foreach (var field in AuthoredType.Of(read.GetType()).Fields)
            foreach (var id in field.FindIds(read))
                if (others.Cast<object>().Any(other => field.DistinctAmong!.IsInstanceOfType(other) && field.FindIds(other).Contains(id)))
                    mistakes.Add(item, $"Another entry of this list has the {field.Key} \"{id}\", too: {field.Confused} would take them for one.");
    }

    private bool TryReadDictionary(Node node, Type type, Type keyType, Type valueType, in Site site, out object? value)
    {
        value = null;
        if (node is not TableNode written) return Refuse(node, type);
        var dictionary = CollectionTypes.MakeDictionary(type, keyType, valueType);
        foreach (var (key, item) in written.Entries)
        {
            var own = site with { Key = key.Text };
            var named = own with { Field = site.Field is { IsDrawing: true } drawn ? drawn : null };
            if (!TryRead(KeyNode(key, keyType), keyType, named, null, out var readKey)) continue;
            if (!TryRead(item, valueType, own, null, out var readValue)) continue;
            if (dictionary.Contains(readKey!)) mistakes.Add(key, $"\"{key.Text}\" is written twice.");
            else dictionary.Add(readKey!, readValue);
        }
        value = dictionary;
        return true;
    }

    /// <summary>The keys of a dictionary are always texts in a file; here they become what they mean.</summary>
    private static Node KeyNode(TextNode key, Type type)
    {
        if (!type.IsPrimitive) return key;
        if (bool.TryParse(key.Text, out var flag)) return new FlagNode(flag, key.Source, key.Line, key.Column);
        return double.TryParse(key.Text, CultureInfo.InvariantCulture, out var number)
            ? new NumberNode(key.Text, number, key.Source, key.Line, key.Column) : key;
    }

    private bool TryReadObject(Node node, Type type, in Site site, object? old, out object? value)
    {
        value = null;
        if (node is TextNode or NumberNode or FlagNode && typeof(IPlainValue).IsAssignableFrom(type))
            return TryReadPlainObject(node, type, out value);
        if (node is ListNode row && !type.IsAbstract && !typeof(ConfigAsset).IsAssignableFrom(type))
            return TryReadRow(row, type, site, out value);
        if (ChooseClass(node, type, old) is not { } chosen) return false;
        value = Make(chosen, old, node);
        if (value is ConfigAsset inline) inline.Name = site.Key;
        if (value is not null) Fill(value, node as TableNode ?? TableNode.At(node), site);
        return value is not null;
    }

    private Type? ChooseClass(Node node, Type type, object? old)
    {
        var written = node is TableNode table ? table.Find("class") : node;
        if (written is TextNode name) return classes.FindToMake(name, type);
        if (written is not null) Refuse(written, written == node ? type : typeof(Type));
        else if (!type.IsAbstract) return type;
        else if (old is not null) return old.GetType();
        else mistakes.Add(node, $"A \"class\" is missing here: several kinds of {Words.Name(type)} fit.");
        return null;
    }

    /// <summary>
    /// Makes an object for a field of a content file. It begins with the values of the object that the class had put there.
    /// </summary>
    private object? Make(Type type, object? old, Node written)
    {
        var isKnown = old?.GetType() == type;
        if (type.IsValueType) return isKnown ? old : Activator.CreateInstance(type);
        if (classes.Make(type, written) is not { } made) return null;
        if (isKnown)
            foreach (var field in AuthoredType.Of(type).Fields) field.Set(made, field.Get(old!));
        return made;
    }

    private bool TryReadPlainObject(Node node, Type type, out object? value)
    {
        value = Make(type, null, node);
        if (value is null) return false;
        object written = node is TextNode text ? text.Text : node is NumberNode number ? number.Value : ((FlagNode)node).Value;
        if (!((IPlainValue)value).TryRead(written)) return Refuse(node, type);
        Finish(value, node);
        return true;
    }

    /// <summary>
    /// Reads an object from a list of values in the order of its fields. Only fields that may be empty can be left out at the
    /// end.
    /// </summary>
    private bool TryReadRow(ListNode row, Type type, in Site site, out object? value)
    {
        value = null;
        var fields = AuthoredType.Of(type).Fields;
        if (fields.Count == 0) return Refuse(row, type);
        if (row.Items.Count > fields.Count || fields.Skip(row.Items.Count).Any(f => Nullable.GetUnderlyingType(f.Type) is null))
        {
            var keys = string.Join(", ", fields.Select(f => f.Key));
            mistakes.Add(row, $"Expected {fields.Count} values ({keys}), not {row.Items.Count}.");
            return false;
        }
        value = Make(type, null, row);
        if (value is null) return false;
        for (var i = 0; i < row.Items.Count; i++) Set(value, fields[i], row.Items[i], site);
        Finish(value, row);
        return true;
    }
}
