/*
 * Walks by reflection from the static fields of the host's assemblies through instance fields and
 * array items, and notes which delegates each object's fields hold. The whole walk runs in the
 * constructor, so an instance is a snapshot that later changes do not reach. To find added
 * listeners, take one snapshot before and one after, and ask the later one, handing it the
 * earlier.
 */
using System.Collections;
using System.Reflection;
using System.Runtime.CompilerServices;

namespace Farmstead.Game.Tests;

/// <summary>Everything that the running game holds, with all who listen to it.</summary>
internal sealed class LivingThings
{
    private const BindingFlags All = BindingFlags.Instance | BindingFlags.Static | BindingFlags.Public | BindingFlags.NonPublic | BindingFlags.DeclaredOnly;

    private static readonly Dictionary<Type, FieldInfo[]> Fields = [];

    /// <summary>
    /// Holds objects by identity, and also the types whose static fields were read. These
    /// references keep what was found alive as long as the snapshot.
    /// </summary>
    private readonly HashSet<object> _seen = new(ReferenceEqualityComparer.Instance);
    private readonly Stack<object> _open = [];
    private readonly Dictionary<(object Owner, FieldInfo Event), Delegate[]> _listeners = new(new SameOwner());

    public LivingThings()
    {
        // Base types are climbed because a closed generic base such as Base<Shop> is not among
        // GetTypes, which gives only the open Base<>, whose static fields cannot be read.
        foreach (var type in EngineHost.Current.Assemblies.SelectMany(static assembly => assembly.GetTypes()))
            for (var t = type; t is not null && t != typeof(object); t = t.BaseType)
                if (!t.ContainsGenericParameters && EngineHost.Current.Assemblies.Contains(t.Assembly)) VisitStatics(t);
        while (_open.TryPop(out var thing)) VisitParts(thing);
    }

    /// <summary>The first living thing of a class; null if there is none.</summary>
    public object? Find(Type type) => _seen.FirstOrDefault(type.IsInstanceOfType);

    /// <summary>Who listens more often than before, to things that were there already.</summary>
    public IEnumerable<string> FindNewListeners(LivingThings before)
    {
        // Only places noted earlier are compared; a new owner, or an event that was null then, has
        // no entry.
        foreach (var (place, old) in before._listeners)
        {
            if (!_listeners.TryGetValue(place, out var now) || now.Length <= old.Length) continue;
            // With A, B before and A, A, B now, A counts 2 against 1 and is named, while B is not.
            var more = now.GroupBy(Describe).Where(group => group.Count() > old.Count(listener => Describe(listener) == group.Key));
            yield return $"{place.Owner.GetType().Name}.{place.Event.Name} {old.Length} -> {now.Length}: {string.Join(", ", more.Select(static group => group.Key))}";
        }
    }

    /// <summary>Names a listener; for one that only passes the call on, the one to whom.</summary>
    private static string Describe(Delegate listener) =>
        listener.Target?.GetType().GetFields().Select(field => field.GetValue(listener.Target)).OfType<Action>().FirstOrDefault() is { } inner
            ? Describe(inner) : $"{listener.Method.DeclaringType}.{listener.Method.Name}";

    private static bool CanHold(Type type) =>
        !type.IsPrimitive && !type.IsEnum && !type.IsPointer && !type.IsByRefLike && type != typeof(string) && !typeof(MemberInfo).IsAssignableFrom(type);

    private void VisitStatics(Type type)
    {
        if (!_seen.Add(type)) return;
        // Constants are left out. Reading a static field runs the type's static constructor if
        // that has not happened yet.
        foreach (var field in type.GetFields(All))
            if (field is { IsStatic: true, IsLiteral: false } && CanHold(field.FieldType)) Visit(field.GetValue(null));
    }

    private void Visit(object? thing)
    {
        // CanHold judged only the declared type; a field of type object can still hold one of
        // these.
        if (thing is null or string or Delegate or MemberInfo or Assembly or Thread) return;
        // A value type comes in a new box at each read, so _seen could not recognise it; its parts
        // are visited at once. Objects wait on the stack, which keeps long chains from deepening
        // the recursion.
        if (thing.GetType().IsValueType) VisitParts(thing);
        else if (_seen.Add(thing)) _open.Push(thing);
    }

    private void VisitParts(object thing)
    {
        if (thing is Array items)
        {
            if (!CanHold(items.GetType().GetElementType()!)) return;
            foreach (var item in items) Visit(item);
            return;
        }
        var fields = FieldsOf(thing.GetType());
        // An earlier game of this process has left it, and nobody asks for it any more.
        if (Array.Exists(fields, field => field.FieldType == typeof(EngineHost) && field.GetValue(thing) is { } host && host != EngineHost.Current)) return;
        foreach (var field in fields)
        {
            var part = field.GetValue(thing);
            var listeners = part switch
            {
                Delegate some => some.GetInvocationList(),
                IList and not Array when part.GetType().GetGenericArguments() is [var item] && item.IsAssignableTo(typeof(Delegate)) => [.. ((IList)part).Cast<Delegate>()],
                _ => null,
            };
            // Listeners are noted but not followed to their targets. Those in a value type are
            // dropped, as its box would never match in another snapshot.
            if (listeners is null) Visit(part);
            else if (!thing.GetType().IsValueType) _listeners[(thing, field)] = listeners;
        }
    }

    private static FieldInfo[] FieldsOf(Type type)
    {
        if (Fields.TryGetValue(type, out var known)) return known;
        var found = new List<FieldInfo>();
        // Reflection does not return a base class's private fields for a derived type, so each
        // level is asked for its own.
        for (var t = type; t is not null; t = t.BaseType)
            found.AddRange(t.GetFields(All).Where(static field => !field.IsStatic && CanHold(field.FieldType)));
        return Fields[type] = [.. found];
    }

    /// <summary>Two values may be equal and still have listeners of their own.</summary>
    private sealed class SameOwner : IEqualityComparer<(object Owner, FieldInfo Event)>
    {
        public bool Equals((object Owner, FieldInfo Event) x, (object Owner, FieldInfo Event) y) => x.Owner == y.Owner && x.Event == y.Event;

        /// <summary>
        /// The owner's own GetHashCode could change with its contents between snapshots, and the
        /// lookup would then miss.
        /// </summary>
        public int GetHashCode((object Owner, FieldInfo Event) place) => HashCode.Combine(RuntimeHelpers.GetHashCode(place.Owner), place.Event);
    }
}
