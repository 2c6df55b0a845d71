using System.Reflection;

namespace Farmstead.Engine;

/// <summary>Where a value is read for: "#" names start at its object.</summary>
/// <param name="Tree">The objects that names lead to; none in a config asset.</param>
/// <param name="Key">The field, which names what is made for it.</param>
/// <param name="IsText">Texts are shown to the player.</param>
internal readonly record struct Site(ObjectTree? Tree, ObjectPlan? Plan, string Key = "", bool IsText = false)
{
    public SceneObject? Object => Plan is null ? null : Tree?.Objects[Plan];
}

/// <summary>Turns what files say into fields: the type of a field decides how its value is read.</summary>
internal sealed partial class ValueReader(ClassNames classes, ReferenceReader references, MistakeList mistakes)
{
    /// <summary>What was filled and wants to know, or wants to check itself, in the order in which it was finished.</summary>
    public List<(object Target, Node Written)> Filled { get; private set; } = [];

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
            else mistakes.Add(key, $"{Words.Name(type.Type)} has no key \"{key.Text}\".{Nearest.Hint(key.Text, type.Fields.Select(f => f.Key))}");
        }
        if (rest is not null) Set(target, type.Rest!, rest, site);
        foreach (var field in type.Fields)
            if (!written.Contains(field)) SetMissing(target, field, fields, site);
        if (target is ILoaded or ISelfChecking) Filled.Add((target, fields));
    }

    public List<(object Target, Node Written)> TakeFilled()
    {
        var taken = Filled;
        Filled = [];
        return taken;
    }

    private void Set(object target, AuthoredField field, Node value, in Site site)
    {
        var own = site with { Key = field.Key, IsText = field.IsText };
        if (TryRead(value, field.Type, own, field.Get(target), out var read)) Set(target, field, read, value);
    }

    private void Set(object target, AuthoredField field, object? value, Node written)
    {
        try
        {
            field.Set(target, value);
        }
        catch (TargetInvocationException exception)
        {
            mistakes.Add(written, $"{Words.Name(target.GetType())} refuses this: {exception.InnerException!.Message}");
        }
    }

    /// <summary>A component of the own object where the field asks for it; records are there with their defaults.</summary>
    private void SetMissing(object target, AuthoredField field, Node written, in Site site)
    {
        if (field.Type.IsValueType || field.Get(target) is not null) return;
        if (field.IsOwn)
        {
            if (site.Object?.Get(field.Type) is { } own) field.Set(target, own);
        }
        else if (IsRecord(field.Type) && field.IsRequired && field.Type != target.GetType())
        {
            var record = AuthoredType.Of(field.Type).Create();
            Fill(record, TableNode.At(written), site with { Key = field.Key });
            field.Set(target, record);
        }
    }

    private static bool IsRecord(Type type) =>
        type is { IsClass: true, IsAbstract: false } && !typeof(EngineObject).IsAssignableFrom(type) && AuthoredType.Of(type).Fields.Count > 0;

    private bool TryRead(Node node, Type type, in Site site, object? old, out object? value)
    {
        value = null;
        if (Nullable.GetUnderlyingType(type) is { } inner)
        {
            if (node is NoneNode) return true;
            type = inner;
        }
        if (node is NoneNode && !type.IsValueType) return true;
        if (IsPlain(type)) return TryReadPlain(node, type, site, out value);
        if (references.Handles(node, type)) return references.TryRead(node, type, site, this, out value);
        if (IsDictionary(type, out var keyType, out var valueType)) return TryReadDictionary(node, type, keyType, valueType, site, out value);
        if (ItemTypeOf(type) is { } itemType) return TryReadList(node, type, itemType, site, out value);
        return TryReadObject(node, type, site, old, out value);
    }

    private bool Refuse(Node node, Type wanted)
    {
        mistakes.Add(node, $"Expected {Words.Expected(wanted)}, not {node.Kind}.");
        return false;
    }
}
