using System.Collections.Concurrent;
using System.Reflection;
using System.Reflection.Metadata;
using System.Reflection.Metadata.Ecma335;

namespace Farmstead.Engine;

/// <summary>
/// The classes that content files can name: by short name, nested ones as "Outer.Inner", closed generic ones as
/// "Between&lt;int&gt;", and by full name where two share the short one.
/// </summary>
internal sealed class ClassNames
{
    public static readonly Dictionary<string, Type> Simple = new()
    {
        ["int"] = typeof(int), ["long"] = typeof(long), ["float"] = typeof(float), ["double"] = typeof(double),
        ["bool"] = typeof(bool), ["string"] = typeof(string),
    };

    private static readonly ConcurrentDictionary<Assembly, KeyValuePair<string, int>[]> Known = new();

    private readonly MistakeList _mistakes;
    private readonly Task<Dictionary<string, List<UnloadedClass>>> _names;
    private readonly Dictionary<(string Name, Type Wanted), Type?> _found = [];

    public ClassNames(IEnumerable<Assembly> assemblies, MistakeList mistakes)
    {
        _mistakes = mistakes;
        // The names of all classes are collected while the first files are read.
        _names = Task.Run(() => Collect([.. assemblies.Append(typeof(ClassNames).Assembly).Distinct()]));
    }

    private Dictionary<string, List<UnloadedClass>> ByName => _names.Result;

    /// <summary>The short name of a class, with the number of types that a generic one still needs.</summary>
    public static string NameOf(Type type) => type.IsNested ? $"{NameOf(type.DeclaringType!)}.{type.Name}" : type.Name;

    /// <summary>A class that can be made and fits where <paramref name="wanted"/> is expected; a mistake is reported.</summary>
    public Type? FindToMake(TextNode name, Type wanted)
    {
        if (_found.TryGetValue((name.Text, wanted), out var known)) return known;
        var candidates = Find(name.Text);
        var fitting = candidates.FindAll(c => wanted.IsAssignableFrom(c) && CanBeMade(c));
        if (fitting.Count == 1) return _found[(name.Text, wanted)] = fitting[0];
        Report(name, wanted, candidates, fitting);
        return null;
    }

    /// <summary>
    /// Finds any class by its name, abstract ones and interfaces included: for fields of content files that hold a class.
    /// </summary>
    public Type? FindAny(TextNode name)
    {
        var candidates = Find(name.Text);
        if (candidates.Count == 1) return candidates[0];
        Report(name, typeof(object), [], candidates);
        return null;
    }

    /// <summary>
    /// A new object by the constructor without arguments. A constructor that fails is a mistake of the file that asked for the
    /// object.
    /// </summary>
    public object? Make(Type type, Node written)
    {
        try
        {
            return AuthoredType.Of(type).Create();
        }
        catch (Exception exception) when (exception is MissingMethodException or TargetInvocationException)
        {
            _mistakes.Add(written, $"{Words.Name(type)} cannot be made: {(exception.InnerException ?? exception).Message}");
            return null;
        }
    }

    private static Dictionary<string, List<UnloadedClass>> Collect(Assembly[] assemblies)
    {
        var byName = new Dictionary<string, List<UnloadedClass>>();
        foreach (var assembly in assemblies)
            foreach (var (name, token) in Known.GetOrAdd(assembly, FindNames))
            {
                if (!byName.TryGetValue(name, out var all)) byName.Add(name, all = []);
                all.Add(new UnloadedClass(assembly.ManifestModule, token));
            }
        return byName;
    }

    /// <summary>
    /// Only reads the names of the classes: to load thousands of classes would take longer than the whole first scene.
    /// </summary>
    private static KeyValuePair<string, int>[] FindNames(Assembly assembly)
    {
        var code = CompiledCode.Of(assembly);
        var names = new List<KeyValuePair<string, int>>();
        foreach (var type in code.TypeDefinitions)
        {
            var name = NameOf(code, type);
            // Classes that the compiler has made up are left out, since no content file can name them.
            if (!name.Contains('<')) names.Add(new(name, MetadataTokens.GetToken(type)));
        }
        return [.. names];
    }

    private static string NameOf(MetadataReader code, TypeDefinitionHandle handle)
    {
        var type = code.GetTypeDefinition(handle);
        var name = code.GetString(type.Name);
        return type.GetDeclaringType() is { IsNil: false } outer ? $"{NameOf(code, outer)}.{name}" : name;
    }

    private static bool CanBeMade(Type type) => !type.IsAbstract && !type.ContainsGenericParameters;

    private void Report(TextNode name, Type wanted, List<Type> candidates, List<Type> fitting)
    {
        if (fitting.Count > 1)
        {
            var fullNames = string.Join(" or ", fitting.Select(t => $"{t.Namespace}.{NameOf(t)}"));
            _mistakes.Add(name, $"Several classes are called {name.Text}: write {fullNames}.");
            return;
        }
        var complaint = candidates.Count > 0 ? $"{name.Text} is no {Words.Name(wanted)}." : $"There is no class {name.Text}.";
        _mistakes.Add(name, complaint + Nearest.Hint(name.Text, NamesFor(wanted)));
    }

    private IEnumerable<string> NamesFor(Type wanted) =>
        ByName.Keys.SelectMany(FindNamed).Where(t => wanted.IsAssignableFrom(t) && CanBeMade(t)).Select(NameOf);

    private List<Type> Find(string name)
    {
        if (!name.EndsWith('>')) return FindNamed(name) is { Count: > 0 } named ? named : FindByFullName(name);
        var open = name.IndexOf('<');
        if (open < 0) return [];
        var arguments = SplitArguments(name[(open + 1)..^1]).ConvertAll(FindArgument);
        if (arguments.Contains(null)) return [];
        var closed = new List<Type>();
        foreach (var generic in FindNamed($"{name[..open]}`{arguments.Count}"))
        {
            try
            {
                closed.Add(generic.MakeGenericType([.. arguments!]));
            }
            catch (ArgumentException)
            {
                // A generic class that does not accept the types which the content file writes is not the one that is meant.
            }
        }
        return closed;
    }

    /// <summary>Finds classes by their full names. That is rarely needed, and therefore not kept.</summary>
    private List<Type> FindByFullName(string name) =>
        FindNamed(name[(name.LastIndexOf('.') + 1)..]).FindAll(type => $"{type.Namespace}.{NameOf(type)}" == name);

    private List<Type> FindNamed(string name) =>
        ByName.TryGetValue(name, out var all) ? all.ConvertAll(static type => type.Load()) : [];

    private Type? FindArgument(string name) => Simple.GetValueOrDefault(name) ?? (Find(name) is [var only] ? only : null);

    private static List<string> SplitArguments(string list)
    {
        var arguments = new List<string>();
        int depth = 0, start = 0;
        for (var i = 0; i <= list.Length; i++)
        {
            if (i < list.Length && list[i] == '<') depth++;
            else if (i < list.Length && list[i] == '>') depth--;
            else if (i == list.Length || (list[i] == ',' && depth == 0))
            {
                arguments.Add(list[start..i].Trim());
                start = i + 1;
            }
        }
        return arguments;
    }

    private readonly record struct UnloadedClass(Module Module, int Token)
    {
        public Type Load() => Module.ResolveType(Token);
    }
}
