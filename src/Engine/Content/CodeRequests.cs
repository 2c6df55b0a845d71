using System.Reflection;

namespace Farmstead.Engine;

/// <summary>
/// Whoever names a class here gets the template of that name from one of the folders below Resources, so that <c>check</c> asks
/// for it. A wrapper marks its own parameter, too.
/// </summary>
[AttributeUsage(AttributeTargets.GenericParameter)]
public sealed class FoundByNameAttribute(params string[] folders) : Attribute
{
    public IReadOnlyList<string> Folders { get; } = folders;

    /// <summary>The code goes on without a template.</summary>
    public bool IsOptional { get; init; }
}

/// <summary>The class loads an asset by its path and cannot do without: <c>check</c> asks for it.</summary>
[AttributeUsage(AttributeTargets.Class, AllowMultiple = true, Inherited = false)]
public sealed class NeedsAssetAttribute(string path) : Attribute
{
    public string Path { get; } = path;
}

/// <summary>An asset that code asks for: any of the paths will do.</summary>
internal sealed record CodeRequest(IReadOnlyList<string> Paths, bool IsOptional);

/// <summary>Finds what the code of an assembly asks for by name.</summary>
internal static class CodeRequests
{
    private const int FirstClosedMethod = 0x2B000001;

    public static IEnumerable<CodeRequest> FindIn(Assembly assembly)
    {
        foreach (var method in ClosedMethods(assembly.ManifestModule))
            foreach (var request in Marked(method.GetGenericArguments(), method.GetGenericMethodDefinition().GetGenericArguments())) yield return request;
        foreach (var type in assembly.GetTypes())
        {
            foreach (var need in type.GetCustomAttributes<NeedsAssetAttribute>()) yield return new CodeRequest([need.Path], false);
            if (type.BaseType is not { IsGenericType: true } closed) continue;
            foreach (var request in Marked(closed.GetGenericArguments(), closed.GetGenericTypeDefinition().GetGenericArguments())) yield return request;
        }
    }

    private static IEnumerable<CodeRequest> Marked(Type[] given, Type[] parameters)
    {
        for (var i = 0; i < given.Length; i++)
            if (!given[i].IsGenericParameter && !given[i].IsAbstract && parameters[i].GetCustomAttribute<FoundByNameAttribute>() is { } mark)
                yield return new CodeRequest([.. mark.Folders.Select(folder => $"{folder}/{given[i].Name}")], mark.IsOptional);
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
                // Called with a parameter of the caller: whoever calls that one names the class.
            }
            if (method is MethodInfo { IsGenericMethod: true } closed) yield return closed;
        }
    }
}
