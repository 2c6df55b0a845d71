using System.Reflection;

namespace Farmstead.Engine;

/// <summary>
/// Marks a type parameter: whoever names a class for it gets the template of that name from one of the folders below Resources,
/// so that <c>check</c> asks for it. A wrapper marks its own parameter, too.
/// </summary>
[AttributeUsage(AttributeTargets.GenericParameter)]
public sealed class FoundByNameAttribute(params string[] folders) : Attribute
{
    public IReadOnlyList<string> Folders { get; } = folders;

    /// <summary>Whether the code can do without the content template that it asks for.</summary>
    public bool IsOptional { get; init; }
}

/// <summary>The class loads an asset by its path and cannot do without: <c>check</c> asks for it.</summary>
[AttributeUsage(AttributeTargets.Class, AllowMultiple = true, Inherited = false)]
public sealed class NeedsAssetAttribute(string path) : Attribute
{
    public string Path { get; } = path;
}

/// <summary>An asset that the game's code asks for by path. Where there are several paths, one that exists is enough.</summary>
internal sealed record CodeRequest(IReadOnlyList<string> Paths, bool IsOptional);

/// <summary>Finds the assets and classes that compiled code asks for by name.</summary>
public static class CodeRequests
{
    private const int FirstClosedMethod = 0x2B000001;

    /// <summary>
    /// Finds the classes that the code passes for type parameters with a certain attribute, in calls and in base classes.
    /// </summary>
    public static IEnumerable<(Type Class, T Mark)> FindMarked<T>(Assembly assembly) where T : Attribute
    {
        var calls = ClosedMethods(assembly.ManifestModule)
            .SelectMany(static m => Marked<T>(m.GetGenericArguments(), m.GetGenericMethodDefinition().GetGenericArguments()));
        var bases = assembly.GetTypes().Select(static type => type.BaseType).OfType<Type>()
            .Where(static type => type.IsGenericType);
        return calls.Concat(bases.SelectMany(
            static type => Marked<T>(type.GetGenericArguments(), type.GetGenericTypeDefinition().GetGenericArguments())));
    }

    internal static IEnumerable<CodeRequest> FindAssets(Assembly assembly)
    {
        foreach (var (type, mark) in FindMarked<FoundByNameAttribute>(assembly))
            yield return new CodeRequest([.. mark.Folders.Select(folder => $"{folder}/{type.Name}")], mark.IsOptional);
        foreach (var need in assembly.GetTypes().SelectMany(static type => type.GetCustomAttributes<NeedsAssetAttribute>()))
            yield return new CodeRequest([need.Path], false);
    }

    private static IEnumerable<(Type Class, T Mark)> Marked<T>(Type[] given, Type[] parameters) where T : Attribute
    {
        for (var i = 0; i < given.Length; i++)
            if (!given[i].IsGenericParameter && !given[i].IsAbstract && parameters[i].GetCustomAttribute<T>() is { } mark)
                yield return (given[i], mark);
    }

    /// <summary>The compiler keeps a list of all calls of generic methods, each with its classes.</summary>
    private static IEnumerable<MethodInfo> ClosedMethods(Module module)
    {
        for (var token = FirstClosedMethod; ; token++)
        {
            MethodBase? method = null;
            try
            {
                method = module.ResolveMethod(token);
            }
            catch (ArgumentOutOfRangeException)
            {
                yield break;
            }
            catch (Exception exception) when (exception is ArgumentException or BadImageFormatException)
            {
                // This call passes on a type parameter of the method around it, so the class is named where that method is
                // called.
            }
            if (method is MethodInfo { IsGenericMethod: true } closed) yield return closed;
        }
    }
}
