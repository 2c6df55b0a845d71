using System.Collections.Concurrent;
using System.Reflection;
using System.Text.Json.Serialization;

namespace Farmstead.Saving;

/// <summary>A field, or a property that keeps a value, as it is saved. What a property works out is never saved.</summary>
public sealed class SavedMember
{
    private const BindingFlags Declared =
        BindingFlags.Instance | BindingFlags.Public | BindingFlags.NonPublic | BindingFlags.DeclaredOnly;

    private static readonly Type[] PlainTypes = [typeof(bool), typeof(int), typeof(float), typeof(double), typeof(DateTime)];

    private static readonly MethodInfo PlainGetterMaker =
        typeof(SavedMember).GetMethod(nameof(MakePlainGetter), BindingFlags.Static | BindingFlags.NonPublic)!;

    private static readonly ConcurrentDictionary<Type, IReadOnlyList<SavedMember>> Objects = new();

    /// <summary>Made when the member is saved for the first time, since that takes longer than to find the member.</summary>
    private readonly Lazy<Delegate>? _plainGetter;
    private readonly Func<object, object?> _get;
    private readonly Action<object, object?> _set;

    private SavedMember(string name, Type type, Func<object, object?> get, Action<object, object?> set) =>
        (Name, Type, _get, _set) = (name, type, get, set);

    private SavedMember(PropertyInfo property) : this(property.Name, property.PropertyType, property.GetValue, property.SetValue)
    {
        if (PlainTypes.Contains(Type) && property is { GetMethod: { } getter, DeclaringType: { IsValueType: false } owner })
            _plainGetter = new Lazy<Delegate>(() => (Delegate)PlainGetterMaker.MakeGenericMethod(owner, Type).Invoke(null, [getter])!);
    }

    public string Name { get; }

    public Type Type { get; }

    /// <summary>
    /// Reads a number, a moment or a flag as what it is, where <see cref="Get"/> makes an object of each: a save reads hundreds
    /// of them. There is none for members of other types.
    /// </summary>
    public Delegate? PlainGetter => _plainGetter?.Value;

    /// <summary>The members of a saved record that are marked to be saved.</summary>
    public static IReadOnlyList<SavedMember> OfRecord(Type type) =>
        Collect(type, m => m.IsDefined(typeof(StovanicSaveAttribute)));

    /// <summary>The public members of an object within a record. One marked with JsonIgnore is left out.</summary>
    public static IReadOnlyList<SavedMember> OfObject(Type type) => Objects.GetOrAdd(type, static t => Collect(t, IsPublic));

    public object? Get(object owner) => _get(owner);

    public void Set(object owner, object? value) => _set(owner, value);

    /// <summary>Finds the members of a class that are saved. The class's own ones come before inherited ones.</summary>
    private static SavedMember[] Collect(Type type, Predicate<MemberInfo> isSaved)
    {
        var members = new List<SavedMember>();
        for (var level = type; level is not null && level != typeof(object); level = level.BaseType)
        {
            foreach (var member in level.GetFields(Declared).Concat<MemberInfo>(level.GetProperties(Declared)))
            {
                if (!isSaved(member) || members.Exists(m => m.Name == member.Name)) continue;
                if (Create(member) is { } saved) members.Add(saved);
            }
        }
        return [.. members];
    }

    private static SavedMember? Create(MemberInfo member) => member switch
    {
        FieldInfo f => new SavedMember(f.Name, f.FieldType, f.GetValue, f.SetValue),
        PropertyInfo { SetMethod: not null } p => new SavedMember(p),
        _ when member.DeclaringType!.GetField($"<{member.Name}>k__BackingField", Declared) is { } f =>
            new SavedMember(member.Name, f.FieldType, f.GetValue, f.SetValue),
        _ => null,
    };

    private static Func<object, TValue> MakePlainGetter<TOwner, TValue>(MethodInfo getter) where TOwner : class
    {
        var get = getter.CreateDelegate<Func<TOwner, TValue>>();
        return owner => get((TOwner)owner);
    }

    private static bool IsPublic(MemberInfo member) => !member.IsDefined(typeof(JsonIgnoreAttribute)) && member switch
    {
        FieldInfo field => field.IsPublic,
        PropertyInfo property => property.GetMethod is { IsPublic: true } && property.GetIndexParameters().Length == 0,
        _ => false,
    };
}
