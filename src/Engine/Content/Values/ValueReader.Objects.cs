/*
 * Builds lists, dictionaries and objects out of nodes, calling TryRead for the parts so that
 * values can be nested to any depth. An object is written in one of three ways: as a single plain
 * value, as a row of values in field order, or as a table or class name. The last way runs through
 * ChooseClass, Make and Fill in that order, since the class decides what is made and the new
 * object must exist before its fields are set. A list or dictionary leaves out the parts that fail
 * and still succeeds with the rest.
 */
using System.Globalization;

namespace Farmstead.Engine;

// Lists, dictionaries, and objects of all classes.
internal sealed partial class ValueReader
{
    private bool TryReadList(Node node, Type type, Type itemType, in Site site, out object? value)
    {
        value = null;
        if (node is not ListNode written) return Refuse(node, type);
        var items = CollectionTypes.MakeList(type, itemType);
        foreach (var item in written.Items)
        {
            if (references.TryReadAll(item, itemType, site, items)) continue;
            if (TryRead(item, itemType, site, null, out var read)) items.Add(read);
        }
        value = items;
        if (!type.IsArray) return true;
        // The array is made last because its length is known only now: one written item may have
        // added several, or none.
        var array = Array.CreateInstance(itemType, items.Count);
        items.CopyTo(array, 0);
        value = array;
        return true;
    }

    private bool TryReadDictionary(Node node, Type type, Type keyType, Type valueType, in Site site, out object? value)
    {
        value = null;
        if (node is not TableNode written) return Refuse(node, type);
        var dictionary = CollectionTypes.MakeDictionary(type, keyType, valueType);
        foreach (var (key, item) in written.Entries)
        {
            // The key travels with the site and becomes the name of an asset that is written
            // inline as the value.
            var own = site with { Key = key.Text };
            // Clearing IsText keeps a key from being looked up in the language files.
            if (!TryRead(KeyNode(key, keyType), keyType, own with { IsText = false }, null, out var readKey)) continue;
            if (!TryRead(item, valueType, own, null, out var readValue)) continue;
            // Compares the keys after reading, not their spelling: for int keys, "1" and "1.0" are
            // the same. The first entry stays and the second is reported.
            if (dictionary.Contains(readKey!)) mistakes.Add(key, $"\"{key.Text}\" is written twice.");
            else dictionary.Add(readKey!, readValue);
        }
        value = dictionary;
        return true;
    }

    /// <summary>Keys are always texts in a file; here they become what they mean.</summary>
    private static Node KeyNode(TextNode key, Type type)
    {
        // Other key types, such as strings and enums, are read from the text itself. The new nodes
        // below take over the position of the key, so that a mistake still points to it.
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
        // A list for an abstract type or an asset is no row; it goes on to ChooseClass, which
        // refuses it.
        if (node is ListNode row && !type.IsAbstract && !typeof(ConfigAsset).IsAssignableFrom(type)) return TryReadRow(row, type, site, out value);
        if (ChooseClass(node, type, old) is not { } chosen) return false;
        value = Make(chosen, old, node);
        if (value is ConfigAsset inline) inline.Name = site.Key;
        // Where only a class name is written there is no table, so Fill gets one made for the same
        // position.
        if (value is not null) Fill(value, node as TableNode ?? TableNode.At(node), site);
        return value is not null;
    }

    /// <summary>
    /// A written class wins, then the declared type if it can be made, then the class of the old
    /// value. A node that is neither a table nor a text is refused, as is a "class" entry that is
    /// not a text.
    /// </summary>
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

    /// <summary>A new object that begins with what the class around it had put there.</summary>
    private object? Make(Type type, object? old, Node written)
    {
        // Old values count only if the class is exactly the same; after a change of class the
        // object starts with its own defaults.
        var isKnown = old?.GetType() == type;
        if (type.IsValueType) return isKnown ? old : Activator.CreateInstance(type);
        if (classes.Make(type, written) is not { } made) return null;
        // Copies the authored fields into the new object, so the file needs to write only what
        // differs and the old object is not filled in its place.
        if (isKnown)
            foreach (var field in AuthoredType.Of(type).Fields) field.Set(made, field.Get(old!));
        return made;
    }

    private bool TryReadPlainObject(Node node, Type type, out object? value)
    {
        value = Make(type, null, node);
        if (value is null) return false;
        // The last cast holds because TryReadObject lets only texts, numbers and flags come here.
        object written = node is TextNode text ? text.Text : node is NumberNode number ? number.Value : ((FlagNode)node).Value;
        if (!((IPlainValue)value).TryRead(written)) return Refuse(node, type);
        Finish(value, node);
        return true;
    }

    /// <summary>Values in the order of the fields. Only what may be empty can be left out at the end.</summary>
    private bool TryReadRow(ListNode row, Type type, in Site site, out object? value)
    {
        value = null;
        var fields = AuthoredType.Of(type).Fields;
        // Without this check, an empty row would pass the count below for a class that has no
        // fields.
        if (fields.Count == 0) return Refuse(row, type);
        // With three fields of which only the last is a Nullable such as int?, rows of two or
        // three values pass, while one or four are reported.
        if (row.Items.Count > fields.Count || fields.Skip(row.Items.Count).Any(f => Nullable.GetUnderlyingType(f.Type) is null))
        {
            var keys = string.Join(", ", fields.Select(f => f.Key));
            mistakes.Add(row, $"Expected {fields.Count} values ({keys}), not {row.Items.Count}.");
            return false;
        }
        value = Make(type, null, row);
        if (value is null) return false;
        // Fields beyond the end of the row are not set here and keep what Make gave them.
        for (var i = 0; i < row.Items.Count; i++) Set(value, fields[i], row.Items[i], site);
        Finish(value, row);
        return true;
    }
}
