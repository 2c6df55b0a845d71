using System.Collections.Concurrent;
using System.Reflection;
using System.Runtime.CompilerServices;

namespace Farmstead.Engine;

/// <summary>One field or property that a content file can write on an object.</summary>
internal sealed class AuthoredField
{
    private readonly FieldInfo? _field;
    private readonly PropertyInfo? _property;
    private bool? _isRequired;

    public AuthoredField(MemberInfo member)
    {
        _property = member as PropertyInfo;
        _field = member as FieldInfo ?? BehindOf(_property!);
        var mark = member.GetCustomAttribute<AuthoredAttribute>();
        IsText = mark?.Text ?? false;
        Words = mark?.Words;
        IsOwn = mark?.Own ?? false;
        IsRest = mark?.Rest ?? false;
        Type = _property?.PropertyType ?? _field!.FieldType;
        var name = member.Name.TrimStart('_');
        Key = char.ToLowerInvariant(name[0]) + name[1..];
        var range = member.GetCustomAttribute<AudioRangeAttribute>();
        Least = Key.EndsWith("duration", StringComparison.OrdinalIgnoreCase)
            ? 0 : range?.Min ?? mark?.Least ?? double.NegativeInfinity;
        Most = range?.Max ?? double.PositiveInfinity;
        LinkedType = member.GetCustomAttribute<ResourceLinkAttribute>()?.ResourceType;
        IdOwner = member.IsDefined(typeof(GuidAttribute)) ? member.DeclaringType : null;
    }

    /// <summary>The name of a field in content files.</summary>
    public string Key { get; }

    public Type Type { get; }

    public bool IsText { get; }

    /// <summary>The class whose constants are the only words that a content file can write for this field.</summary>
    public Type? Words { get; }

    /// <summary>The smallest number that a content file can write for this field.</summary>
    public double Least { get; }

    /// <summary>The largest number that a content file can write for this field.</summary>
    public double Most { get; }

    /// <summary>What the link in this field must lead to; none where any asset will do.</summary>
    public Type? LinkedType { get; }

    /// <summary>The class among whose assets the id in this field is the only one of its kind; none for other fields.</summary>
    public Type? IdOwner { get; }

    public bool IsOwn { get; }

    /// <summary>Whether this field of a class takes all those keys of a content file that name no field.</summary>
    public bool IsRest { get; }

    /// <summary>Whether the class says that this field, which content files can set, is never empty.</summary>
    public bool IsRequired => _isRequired ??= !Type.IsValueType && Nullability() == NullabilityState.NotNull;

    public object? Get(object target) => _field is not null ? _field.GetValue(target) : _property!.GetValue(target);

    public void Set(object target, object? value)
    {
        if (_field is not null) _field.SetValue(target, value);
        else _property!.SetValue(target, value);
    }

    /// <summary>
    /// The field of a property without code of its own: reflection compiles a piece of code for each property that it uses, and
    /// none for fields.
    /// </summary>
    private static FieldInfo? BehindOf(PropertyInfo property) =>
        property.SetMethod?.IsDefined(typeof(CompilerGeneratedAttribute), inherit: false) != true ? null
            : property.DeclaringType!.GetField(
                $"<{property.Name}>k__BackingField", BindingFlags.Instance | BindingFlags.NonPublic);

    private NullabilityState Nullability()
    {
        var context = new NullabilityInfoContext();
        return _property is not null ? context.Create(_property).ReadState : context.Create(_field!).ReadState;
    }
}

/// <summary>
/// Which fields of a class content files can set: the reader fills them, and copies of templates take them along.
/// </summary>
internal sealed class AuthoredType
{
    private const BindingFlags Declared =
        BindingFlags.Instance | BindingFlags.Public | BindingFlags.NonPublic | BindingFlags.DeclaredOnly;

    private static readonly ConcurrentDictionary<Type, AuthoredType> Known = new();

    private readonly Dictionary<string, AuthoredField> _byKey = new(StringComparer.OrdinalIgnoreCase);

    private AuthoredType(Type type)
    {
        Type = type;
        for (var level = type; level is not null && level != typeof(object); level = level.BaseType)
        {
            var whole = level.IsDefined(typeof(AuthoredAttribute), inherit: false);
            // Asking for all members of a class at once would make the runtime keep a description of each method for good.
            var members = level.GetFields(Declared).Concat<MemberInfo>(level.GetProperties(Declared));
            // Short forms in content files give a class's values without names, in the order of the fields in the source.
            foreach (var member in members.OrderBy(m => m.MetadataToken))
                if (IsAuthored(member, whole) && new AuthoredField(member) is var field) _byKey.TryAdd(field.Key, field);
        }
        Fields = [.. _byKey.Values];
        Rest = Fields.FirstOrDefault(f => f.IsRest);
    }

    public Type Type { get; }

    /// <summary>All fields that a content file can write on a class: its own fields first, then inherited ones.</summary>
    public IReadOnlyList<AuthoredField> Fields { get; }

    /// <summary>The dictionary field that takes all keys of a content file for which the class has no field.</summary>
    public AuthoredField? Rest { get; }

    public static AuthoredType Of(Type type) => Known.GetOrAdd(type, static t => new AuthoredType(t));

    public AuthoredField? Find(string key) => _byKey.GetValueOrDefault(key);

    /// <summary>The complaint about a key in a content file that the object's class does not have.</summary>
    public string Lacks(string key) => $"{Words.Name(Type)} has no key \"{key}\".{Nearest.Hint(key, Fields.Select(f => f.Key))}";

    /// <summary>A new object of a class, made by the constructor without arguments, also a non-public one.</summary>
    public object Create() => Activator.CreateInstance(Type, nonPublic: true)!;

    private static bool IsAuthored(MemberInfo member, bool whole) => member switch
    {
        FieldInfo field => field.IsDefined(typeof(AuthoredAttribute)) || (whole && field.IsPublic),
        PropertyInfo { SetMethod: { } setter } property =>
            property.IsDefined(typeof(AuthoredAttribute)) || (whole && setter.IsPublic),
        _ => false,
    };
}
