namespace Farmstead.Engine;

/// <summary>Follows names such as "list/content" or "label/Text" from an object. Names begin small, classes do not.</summary>
internal sealed class NameSearch(Scope scope, MistakeList mistakes)
{
    /// <summary>
    /// Finds the object or component that a name leads to. None when the name is unknown or could mean two things, which is
    /// reported at <paramref name="at"/>.
    /// </summary>
    public Named? Find(ObjectPlan from, string path, Node at)
    {
        if (path.Length == 0) return new Named(from, null);
        var names = path.Split('/');
        var found = FindFirst(from, names[0], at);
        for (var i = 1; i < names.Length && found is not null; i++) found = FindNext(found.Object, names[i], at);
        return found;
    }

    private static bool IsClass(string name) => name.Length > 0 && char.IsUpper(name[0]);

    private static bool IsOf(Type type, string className)
    {
        for (var level = type; level is not null; level = level.BaseType)
            if (level.Name == className) return true;
        return false;
    }

    private Named? FindFirst(ObjectPlan from, string name, Node at)
    {
        if (IsClass(name)) return FindComponent(from, name, at);
        var nearest = scope.FindNearest(name, from);
        // In content files a component and its object may share a name: then the component is meant, since it says more.
        if (nearest.Count > 1 && nearest.TrueForAll(n => n.Object == nearest[0].Object))
            nearest.RemoveAll(n => n.Component is null);
        if (nearest.Count == 1) return nearest[0];
        if (nearest.Count > 1) mistakes.Add(at, $"Two things at the same distance are called \"{name}\".");
        else if (!scope.IsIncomplete) mistakes.Add(at, $"Nothing here is called \"{name}\".{Nearest.Hint(name, scope.Names)}");
        return null;
    }

    private Named? FindNext(ObjectPlan parent, string name, Node at)
    {
        if (IsClass(name)) return FindComponent(parent, name, at);
        var children = parent.Children.FindAll(c => c.Has(name));
        if (children.Count == 1) return new Named(children[0], null);
        if (parent.Components.Find(c => c.As == name) is { } component) return new Named(parent, component);
        if (children.Count > 1) mistakes.Add(at, $"{parent.Name} has two children called \"{name}\".");
        else if (!parent.IsIncomplete)
            mistakes.Add(at, $"{parent.Name} has no child \"{name}\".{Nearest.Hint(name, parent.Children.Select(c => c.Name))}");
        return null;
    }

    private Named? FindComponent(ObjectPlan owner, string className, Node at)
    {
        var fitting = owner.Components.FindAll(c => IsOf(c.Type, className));
        if (fitting.Count == 1) return new Named(owner, fitting[0]);
        if (fitting.Count > 1) mistakes.Add(at, $"{owner.Name} has {className} twice: give one a name with \"as\".");
        else if (!owner.IsIncomplete)
        {
            var hint = Nearest.Hint(className, owner.Components.Select(c => Words.Name(c.Type)));
            mistakes.Add(at, $"{owner.Name} has no component {className}.{hint}");
        }
        return null;
    }
}
