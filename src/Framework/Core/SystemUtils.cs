using System.Diagnostics.CodeAnalysis;
using System.Text.Json;

namespace Farmstead.Core;

/// <summary>Copies of data that belongs to an asset, for owners that want to change it.</summary>
public static class SystemUtils
{
    /// <summary>Copies what content files wrote, in depth. Assets, templates and components are shared.</summary>
    [return: NotNullIfNotNull(nameof(src))]
    public static T? MakeDeepCopy<T>(T? src) where T : class => src is null ? null : (T)Copier.CopyPlain(src);

    /// <summary>Copies what content files wrote; the lists and objects in it are shared.</summary>
    [return: NotNullIfNotNull(nameof(src))]
    public static T? MakeCopy<T>(T? src) where T : class => src is null ? null : (T)Copier.CopyShallow(src);

    /// <summary>Copies what content files wrote into another object; the lists and objects in it are shared.</summary>
    public static T CopyValuesFrom<T>(this T dst, T src) where T : class
    {
        Copier.CopyInto(src, dst);
        return dst;
    }

    /// <summary>Copies what is public, in depth, by writing it as JSON and reading that.</summary>
    public static T? DeepClone<T>(T obj) => JsonSerializer.Deserialize<T>(JsonSerializer.SerializeToUtf8Bytes(obj));

    /// <summary>Cancels and lets go.</summary>
    public static void FullClear(this CancellationTokenSource source)
    {
        source.Cancel();
        source.Dispose();
    }
}
