using System.Collections;
using System.Collections.Concurrent;
using System.Globalization;
using System.Reflection;
using System.Runtime.CompilerServices;

namespace Farmstead.Engine;

/// <summary>One field or property that a content file can write on an object.</summary>
internal sealed class AuthoredField
{
    private readonly FieldInfo? _field;
    private readonly PropertyInfo? _property;
    private readonly bool _isRising;
    private readonly bool _isId;
    private bool? _isRequired;

    public AuthoredField(MemberInfo member)
    {
        _property = member as PropertyInfo;
        _field = member as FieldInfo ?? BehindOf(_property!);
        // What a record says of itself holds for each of its fields that has no mark of its own.
        var mark = member.GetCustomAttribute<AuthoredAttribute>()
            ?? member.DeclaringType!.GetCustomAttribute<AuthoredAttribute>(inherit: false);
        IsText = mark?.Text ?? false;
        Words = mark?.Words;
        IsDrawing = mark?.Drawings ?? false;
        IsSkin = mark?.Skins ?? false;
        IsWhole = mark?.Whole ?? false;
        IsOwn = mark?.Own ?? false;
        IsRest = mark?.Rest ?? false;
        Type = _property?.PropertyType ?? _field!.FieldType;
        var name = member.Name.TrimStart('_');
        Key = char.ToLowerInvariant(name[0]) + name[1..];
        var range = member.GetCustomAttribute<AudioRangeAttribute>();
        Least = mark?.Signed == true ? double.NegativeInfinity : range?.Min ?? mark?.Least ?? 0;
        Most = range?.Max ?? mark?.Most ?? double.PositiveInfinity;
        Counted = member.GetCustomAttribute<CountedAttribute>();
        LinkedType = member.GetCustomAttribute<ResourceLinkAttribute>()?.ResourceType;
        _isId = member.IsDefined(typeof(GuidAttribute));
        DistinctAmong = _isId || mark?.Distinct == true ? member.DeclaringType : null;
        _isRising = mark?.Rising ?? false;
        IsNeeded = mark?.Needed == true || ((IsText || _isId) && mark?.Optional != true);
    }

    /// <summary>The field's name in content files.</summary>
    public string Key { get; }

    public Type Type { get; }

    public bool IsText { get; }

    /// <summary>The class whose constants are the only words that the field takes.</summary>
    public Type? Words { get; }

    /// <summary>Whether the texts in the field are names of drawings.</summary>
    public bool IsDrawing { get; }

    /// <summary>Whether the texts in the field are names of skins.</summary>
    public bool IsSkin { get; }

    /// <summary>Whether the list holds all assets of its kind.</summary>
    public bool IsWhole { get; }

    /// <summary>The smallest number that the field takes.</summary>
    public double Least { get; }

    /// <summary>The largest number that the field takes.</summary>
    public double Most { get; }

    /// <summary>Whether there has to be more than nothing, 0 or an empty text or list.</summary>
    public bool IsNeeded { get; }

    /// <summary>What the link must lead to; none where any asset will do.</summary>
    public Type? LinkedType { get; }

    /// <summary>The order in which a file can name an asset in place of the field's number; none for other fields.</summary>
    public CountedAttribute? Counted { get; }

    /// <summary>The class of which no two assets have the same here; none for other fields.</summary>
    public Type? DistinctAmong { get; }

    /// <summary>Who would take two things for one where this field says the same of both.</summary>
    public string Confused => _isId ? "the game" : "players";

    public bool IsOwn { get; }

    /// <summary>Whether the field takes all those keys of a content file that name no other one.</summary>
    public bool IsRest { get; }

    /// <summary>Whether the class says that the field is never empty.</summary>
    public bool IsRequired => _isRequired ??= !Type.IsValueType && Nullability() == NullabilityState.NotNull;

    /// <summary>What is wrong with a number, a time or a range for this field; none if nothing is.</summary>
    public string? FindMistake(object value)
    {
        var (lowest, highest) = value switch
        {
            float number => (number, number),
            int number => (number, number),
            double number => (number, number),
            long number => (number, number),
            TimeSpan time => (time.TotalSeconds, time.TotalSeconds),
            // Most pairs of numbers are places, which lie anywhere.
            Vector2 size when Least > 0 => (Math.Min(size.X, size.Y), Math.Max(size.X, size.Y)),
            IRange range => (range.Lowest, range.Highest),
            Curve { Keys.Count: > 0 } curve => (Least, Math.Max(Least, curve.Keys.Max(static key => key.Value))),
            _ => (Least, Least),
        };
        if (lowest > highest) return "A range begins with its lower end.";
        if (lowest < Least) return string.Create(CultureInfo.InvariantCulture, $"\"{Key}\" is at least {Least}.");
        return highest > Most ? string.Create(CultureInfo.InvariantCulture, $"\"{Key}\" is at most {Most}.") : null;
    }

    /// <summary>Where the numbers of a whole list or curve fall although they have to rise; none if they do not.</summary>
    public string? FindFall(object? value)
    {
        if (!_isRising) return null;
        List<float> numbers = value switch
        {
            Curve curve => [.. curve.Keys.Select(static key => key.Value)],
            IEnumerable<float> list => [.. list],
            IEnumerable<int> list => [.. list],
            _ => [],
        };
        for (var i = 1; i < numbers.Count; i++)
            if (numbers[i] < numbers[i - 1])
                return string.Create(CultureInfo.InvariantCulture, $"\"{Key}\" has to rise, but {numbers[i]} comes after {numbers[i - 1]}.");
        return null;
    }

    /// <summary>
    /// The texts, or the name of a picture or asset, that no other asset may have here, and no other entry of a list; none for
    /// most fields.
    /// </summary>
    public IEnumerable<string> FindIds(object target) => DistinctAmong is null ? [] : (Get(target) switch
    {
        IEnumerable<string> texts => texts,
        Sprite picture => [picture.AssetPath],
        ConfigAsset asset => [asset.AssetPath],
        var value => [value?.ToString() ?? ""],
    }).Where(static id => id.Length > 0);

    /// <summary>Whether a value says nothing: none, 0, an empty text or list, or a link to nothing.</summary>
    public static bool IsEmpty(object? value) => value switch
    {
        null or "" or IAssetLink { AssetGuid: "" } => true,
        ICollection list => list.Count == 0,
        ValueType => value.Equals(Activator.CreateInstance(value.GetType())),
        _ => false,
    };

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
        var whole = type.IsDefined(typeof(AuthoredAttribute), inherit: false);
        // Asking for all members of a class at once would make the runtime keep a description of each method for good, and asking
        // for all properties one of each that the class inherits.
        var properties = whole
            ? type.GetProperties(Declared)
            : CompiledCode.FindMarkedProperties(type).Select(name => type.GetProperty(name, Declared)!);
        var members = type.GetFields(Declared).Concat<MemberInfo>(properties);
        // Short forms in content files give a class's values without names, in the order of the fields in the source.
        foreach (var member in members.OrderBy(m => m.MetadataToken))
            if (IsAuthored(member, whole) && new AuthoredField(member) is var field) _byKey.TryAdd(field.Key, field);
        if (type.BaseType is { } parent && parent != typeof(object))
            foreach (var field in Of(parent).Fields) _byKey.TryAdd(field.Key, field);
        Fields = [.. _byKey.Values];
        Rest = Fields.FirstOrDefault(f => f.IsRest);
    }

    public Type Type { get; }

    /// <summary>The class's own fields first, then inherited ones.</summary>
    public IReadOnlyList<AuthoredField> Fields { get; }

    /// <summary>Takes all keys of a content file for which the class has no field.</summary>
    public AuthoredField? Rest { get; }

    public static AuthoredType Of(Type type) => Known.GetOrAdd(type, static t => new AuthoredType(t));

    public AuthoredField? Find(string key) => _byKey.GetValueOrDefault(key);

    /// <summary>The complaint about a key that the class does not have.</summary>
    public string Lacks(string key) => $"{Words.Name(Type)} has no key \"{key}\".{Nearest.Hint(key, Fields.Select(f => f.Key))}";

    /// <summary>Made by the constructor without arguments, also a non-public one.</summary>
    public object Create() => Activator.CreateInstance(Type, nonPublic: true)!;

    private static bool IsAuthored(MemberInfo member, bool whole) => member switch
    {
        FieldInfo field => field.IsDefined(typeof(AuthoredAttribute)) || (whole && field.IsPublic),
        PropertyInfo { SetMethod: { } setter } property =>
            property.IsDefined(typeof(AuthoredAttribute)) || (whole && setter.IsPublic),
        _ => false,
    };
}
