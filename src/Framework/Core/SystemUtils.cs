using System.Diagnostics.CodeAnalysis;
using System.Text.Json;

namespace Farmstead.Core;

/// <summary>Copies of data that belongs to an asset, for owners that want to change it.</summary>
public static class SystemUtils
{
    /// <summary>Copies an object with everything in it. Assets, templates and components are shared.</summary>
    [return: NotNullIfNotNull(nameof(src))]
    public static T? MakeDeepCopy<T>(T? src) where T : class => src is null ? null : (T)Copier.CopyPlain(src);

    /// <summary>Copies an object's values; the lists and objects in it are shared.</summary>
    [return: NotNullIfNotNull(nameof(src))]
    public static T? MakeCopy<T>(T? src) where T : class =>
        src is null ? null : CreateInstance<T>(src.GetType())!.CopyValuesFrom(src);

    /// <summary>Copies an object's values into another object; the lists and objects in it are shared.</summary>
    public static T CopyValuesFrom<T>(this T dst, T src) where T : class
    {
        PlainFields.Copy(src, dst);
        return dst;
    }

    /// <summary>Makes an object of a class by the constructor without arguments; none when the object is no T.</summary>
    public static T? CreateInstance<T>(Type type) where T : class => Activator.CreateInstance(type, nonPublic: true) as T;

    /// <summary>Copies the public values of an object, in depth, by writing it as JSON and reading that.</summary>
    public static T? DeepClone<T>(T obj) => JsonSerializer.Deserialize<T>(JsonSerializer.SerializeToUtf8Bytes(obj));

    /// <summary>Cancels everything that waits on a source of cancellation, and disposes of the source.</summary>
    public static void FullClear(this CancellationTokenSource source)
    {
        source.Cancel();
        source.Dispose();
    }
}
