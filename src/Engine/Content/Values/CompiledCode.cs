using System.Collections.Concurrent;
using System.Reflection;
using System.Reflection.Metadata;
using System.Reflection.Metadata.Ecma335;

namespace Farmstead.Engine;

/// <summary>Reads what the compiler has written about classes, without making the runtime load and describe them.</summary>
internal static class CompiledCode
{
    private static readonly ConcurrentDictionary<Assembly, MetadataReader> Known = new();

    public static MetadataReader Of(Assembly assembly) => Known.GetOrAdd(assembly, Open);

    /// <summary>The names of the properties that a class itself has, can set and marks with any attribute.</summary>
    public static IEnumerable<string> FindMarkedProperties(Type type)
    {
        var code = Of(type.Assembly);
        return code.GetTypeDefinition((TypeDefinitionHandle)MetadataTokens.EntityHandle(type.MetadataToken)).GetProperties()
            .Select(code.GetPropertyDefinition)
            .Where(static property => property.GetCustomAttributes().Count > 0 && !property.GetAccessors().Setter.IsNil)
            .Select(property => code.GetString(property.Name));
    }

    private static unsafe MetadataReader Open(Assembly assembly)
    {
        if (!assembly.TryGetRawMetadata(out var start, out var length))
            throw new NotSupportedException(
                $"Content cannot name the classes of {assembly.GetName().Name}: it was not read from a file.");
        return new MetadataReader(start, length);
    }
}
