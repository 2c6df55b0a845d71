using System.Collections;
using System.Collections.Concurrent;

namespace Farmstead.Engine;

/// <summary>
/// Copies object trees in depth, with all authored fields of their components. References inside the tree point into the
/// copy; assets and other templates are shared; fields that are not authored start as the constructor leaves them.
/// </summary>
public sealed class Copier
{
    private static readonly ConcurrentDictionary<Type, bool> Immutable = new();

    private readonly Dictionary<object, object> _copies = new(ReferenceEqualityComparer.Instance);
    private readonly List<WindowForms> _forms = [];

    /// <summary>Whether the copy of an object also takes along those fields that no content file can write.</summary>
    private bool _takesAll;

    private Copier() { }

    internal static SceneObject Copy(SceneObject source, SceneObject? parent, (Vector3 Position, Quaternion Rotation)? pose)
    {
        if (!source.Exists()) throw new InvalidOperationException($"{source.Name} was destroyed and cannot be copied.");
        var scene = parent is null ? EngineHost.Current.Scenes.Active : parent.Scene;
        var copier = new Copier();
        var copy = copier.CopyTree(source, scene);
        copier.CopyFields(source);
        if (Screen.IsWide)
            foreach (var forms in copier._forms) forms.Fit(isNew: true);
        if (parent is null) scene?.AddRoot(copy);
        else parent.AttachChild(copy);
        copy.Transform.ParentChanged();
        if (pose is { } place)
        {
            copy.Transform.Position = place.Position;
            copy.Transform.Rotation = place.Rotation;
        }
        Lifecycle.ActivityChanged(copy);
        parent?.TellChildrenChanged();
        return copy;
    }

    /// <summary>
    /// A copy in depth of a plain object, whoever wrote what it holds. Engine objects are shared, and whoever listens to the
    /// source does not listen to the copy.
    /// </summary>
    public static object CopyPlain(object source) => new Copier { _takesAll = true }.CopyValue(source)!;

    /// <summary>A copy in depth of what content files have written into a plain object. Engine objects are shared.</summary>
    internal static object? CopyValues(object? source) => new Copier().CopyValue(source);

    /// <summary>Whether a value only changes as a whole: numbers and texts, for example, and all engine objects.</summary>
    internal static bool IsWhole(object value) => value is EngineObject or Curve || Immutable.GetOrAdd(value.GetType(), IsImmutable);

    private SceneObject CopyTree(SceneObject source, Scene? scene)
    {
        var copy = new SceneObject(source.Name, scene, source.Rectangle is not null) { Layer = source.Layer };
        copy.SetActiveSilently(source.Active);
        copy.Transform.CopyPlaceFrom(source.Transform);
        _copies.Add(source, copy);
        _copies.Add(source.Transform, copy.Transform);
        foreach (var component in source.Components)
        {
            if (component.IsDestroyed) continue;
            var twin = (Component)AuthoredType.Of(component.GetType()).Create();
            _copies.Add(component, twin);
            copy.Attach(twin);
            if (twin is WindowForms forms) _forms.Add(forms);
        }
        foreach (var child in source.Children)
            if (!child.IsDestroyed) copy.AttachChild(CopyTree(child, scene));
        return copy;
    }

    private void CopyFields(SceneObject source)
    {
        foreach (var component in source.Components)
        {
            if (component.IsDestroyed) continue;
            var twin = (Component)_copies[component];
            CopyFields(component, twin);
            twin.SetEnabledSilently(component.Enabled);
            (twin as ILoaded)?.OnLoaded();
        }
        foreach (var child in source.Children)
            if (!child.IsDestroyed) CopyFields(child);
    }

    private void CopyFields(object source, object target)
    {
        foreach (var field in AuthoredType.Of(source.GetType()).Fields) field.Set(target, CopyValue(field.Get(source)));
    }

    private object? CopyValue(object? value)
    {
        if (value is null) return null;
        if (_copies.TryGetValue(value, out var known)) return known;
        var type = value.GetType();
        return value switch
        {
            Curve curve => curve.Copy(),
            _ when IsWhole(value) => value,
            Array array => CopyArray(array),
            IDictionary dictionary => CopyDictionary(dictionary),
            IList list => CopyList(list),
            _ => CopyObject(value, type),
        };
    }

    private object CopyObject(object value, Type type)
    {
        var copy = AuthoredType.Of(type).Create();
        // Only copies of objects are remembered for further references to the same object: two references never share a
        // struct.
        if (!type.IsValueType) _copies.Add(value, copy);
        if (_takesAll) PlainFields.Copy(value, copy, CopyValue);
        else CopyFields(value, copy);
        (copy as ILoaded)?.OnLoaded();
        return copy;
    }

    private Array CopyArray(Array source)
    {
        var copy = (Array)source.Clone();
        _copies.Add(source, copy);
        for (var i = 0; i < copy.Length; i++) copy.SetValue(CopyValue(source.GetValue(i)), i);
        return copy;
    }

    private object CopyList(IList source)
    {
        var copy = (IList)Activator.CreateInstance(source.GetType(), nonPublic: true)!;
        _copies.Add(source, copy);
        foreach (var item in source)
            if (item is not Delegate) copy.Add(CopyValue(item));
        return copy;
    }

    private object CopyDictionary(IDictionary source)
    {
        var copy = (IDictionary)Activator.CreateInstance(source.GetType(), nonPublic: true)!;
        _copies.Add(source, copy);
        foreach (DictionaryEntry entry in source)
            if (entry.Key is not Delegate) copy.Add(CopyValue(entry.Key)!, CopyValue(entry.Value));
        return copy;
    }

    private static bool IsImmutable(Type type) =>
        type.IsEnum || typeof(Type).IsAssignableFrom(type) || typeof(Delegate).IsAssignableFrom(type)
        || (PlainValues.Has(type) && type != typeof(Curve))
        || (type.IsValueType && AuthoredType.Of(type).Fields.All(f => IsImmutable(f.Type)));
}
