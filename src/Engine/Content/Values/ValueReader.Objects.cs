using System.Collections;
using System.Diagnostics.CodeAnalysis;

namespace Farmstead.Engine;

// Lists, dictionaries, and objects of all classes.
internal sealed partial class ValueReader
{
    private static readonly HashSet<Type> ListInterfaces =
        [typeof(IList<>), typeof(IReadOnlyList<>), typeof(ICollection<>), typeof(IReadOnlyCollection<>), typeof(IEnumerable<>)];

    private static Type? ItemTypeOf(Type type)
    {
        if (type.IsArray) return type.GetElementType();
        if (type.IsGenericType && ListInterfaces.Contains(type.GetGenericTypeDefinition())) return type.GetGenericArguments()[0];
        if (!typeof(IList).IsAssignableFrom(type)) return null;
        return type.GetInterfaces().First(i => i.IsGenericType && i.GetGenericTypeDefinition() == typeof(IList<>)).GetGenericArguments()[0];
    }

    private static bool IsDictionary(Type type, [NotNullWhen(true)] out Type? key, [NotNullWhen(true)] out Type? value)
    {
        (key, value) = (null, null);
        if (!type.IsGenericType && !typeof(IDictionary).IsAssignableFrom(type)) return false;
        var dictionary = type.GetInterfaces().Append(type)
            .FirstOrDefault(i => i.IsGenericType && (i.GetGenericTypeDefinition() == typeof(IDictionary<,>) || i.GetGenericTypeDefinition() == typeof(IReadOnlyDictionary<,>)));
        if (dictionary?.GetGenericArguments() is not [var first, var second]) return false;
        (key, value) = (first, second);
        return true;
    }

    private bool TryReadList(Node node, Type type, Type itemType, in Site site, out object? value)
    {
        value = null;
        if (node is not ListNode written) return Refuse(node, type);
        var items = type is { IsInterface: false, IsArray: false } ? (IList)AuthoredType.Of(type).Create()
            : (IList)Activator.CreateInstance(typeof(List<>).MakeGenericType(itemType))!;
        foreach (var item in written.Items)
        {
            if (references.TryReadAll(item, itemType, site, items)) continue;
            if (TryRead(item, itemType, site, null, out var read)) items.Add(read);
        }
        if (type.IsArray)
        {
            var array = Array.CreateInstance(itemType, items.Count);
            items.CopyTo(array, 0);
            items = array;
        }
        value = items;
        return true;
    }

    private bool TryReadDictionary(Node node, Type type, Type keyType, Type valueType, in Site site, out object? value)
    {
        value = null;
        if (node is not TableNode written) return Refuse(node, type);
        var dictionary = (IDictionary)(type.IsInterface ? Activator.CreateInstance(typeof(Dictionary<,>).MakeGenericType(keyType, valueType))! : AuthoredType.Of(type).Create());
        foreach (var (key, item) in written.Entries)
        {
            if (!TryRead(KeyNode(key, keyType), keyType, site with { IsText = false }, null, out var readKey) || readKey is null) continue;
            if (!TryRead(item, valueType, site, null, out var readValue)) continue;
            if (dictionary.Contains(readKey)) mistakes.Add(key, $"\"{key.Text}\" is written twice.");
            else dictionary.Add(readKey, readValue);
        }
        value = dictionary;
        return true;
    }

    /// <summary>Keys are always texts in a file; here they become what they mean.</summary>
    private static Node KeyNode(TextNode key, Type type)
    {
        if (!type.IsPrimitive) return key;
        if (bool.TryParse(key.Text, out var flag)) return new FlagNode(flag, key.Source, key.Line, key.Column);
        return double.TryParse(key.Text, System.Globalization.CultureInfo.InvariantCulture, out var number)
            ? new NumberNode(key.Text, number, key.Source, key.Line, key.Column) : key;
    }

    private bool TryReadObject(Node node, Type type, in Site site, object? old, out object? value)
    {
        value = null;
        if (node is TextNode or NumberNode or FlagNode && typeof(IPlainValue).IsAssignableFrom(type)) return TryReadPlainObject(node, type, out value);
        if (node is ListNode row && !type.IsAbstract) return TryReadRow(row, type, site, out value);
        if (ChooseClass(node, type, old) is not { } chosen) return false;
        value = Make(chosen, old, node);
        if (value is null) return false;
        Fill(value, node as TableNode ?? TableNode.At(node), site);
        TellNow(value);
        return true;
    }

    private Type? ChooseClass(Node node, Type type, object? old)
    {
        if (node is TextNode name) return classes.FindToMake(name, type);
        if (node is not TableNode table)
        {
            Refuse(node, type);
            return null;
        }
        if (table.Find("class") is { } written)
        {
            if (written is TextNode text) return classes.FindToMake(text, type);
            mistakes.Add(written, $"\"class\" is a class name, not {written.Kind}.");
            return null;
        }
        if (!type.IsAbstract) return type;
        if (old is not null) return old.GetType();
        mistakes.Add(node, $"A \"class\" is missing here: several kinds of {Words.Name(type)} fit.");
        return null;
    }

    /// <summary>A new object that begins with what the class around it had put there.</summary>
    private object? Make(Type type, object? old, Node written)
    {
        if (type.IsValueType) return old?.GetType() == type ? old : Activator.CreateInstance(type);
        if (classes.Make(type, written) is not { } made) return null;
        if (old?.GetType() == type)
            foreach (var field in AuthoredType.Of(type).Fields) field.Set(made, field.Get(old));
        return made;
    }

    private bool TryReadPlainObject(Node node, Type type, out object? value)
    {
        // A class name says more than a plain value where both are possible.
        value = Make(type, null, node);
        if (value is null) return false;
        object written = node switch { TextNode text => text.Text, NumberNode number => number.Value, _ => ((FlagNode)node).Value };
        if (!((IPlainValue)value).TryRead(written)) return Refuse(node, type);
        if (value is ILoaded or ISelfChecking) Filled.Add((value, node));
        TellNow(value);
        return true;
    }

    /// <summary>Values in the order of the fields. Only what may be empty can be left out at the end.</summary>
    private bool TryReadRow(ListNode row, Type type, in Site site, out object? value)
    {
        value = null;
        var fields = AuthoredType.Of(type).Fields;
        if (fields.Count == 0) return Refuse(row, type);
        if (row.Items.Count > fields.Count || fields.Skip(row.Items.Count).Any(f => Nullable.GetUnderlyingType(f.Type) is null))
        {
            mistakes.Add(row, $"Expected {fields.Count} values ({string.Join(", ", fields.Select(f => f.Key))}), not {row.Items.Count}.");
            return false;
        }
        value = Make(type, null, row);
        if (value is null) return false;
        for (var i = 0; i < row.Items.Count; i++) Set(value, fields[i], row.Items[i], site);
        if (value is ILoaded or ISelfChecking) Filled.Add((value, row));
        TellNow(value);
        return true;
    }

    /// <summary>A struct is copied into its field and could not be told later.</summary>
    private static void TellNow(object value)
    {
        if (value.GetType().IsValueType) (value as ILoaded)?.OnLoaded();
    }
}
