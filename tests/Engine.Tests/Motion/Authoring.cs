namespace Farmstead.Engine.Tests.Motion;

/// <summary>Writes authored fields as a content file would.</summary>
internal static class Authoring
{
    public static T With<T>(this T target, string key, object value) where T : notnull
    {
        AuthoredType.Of(typeof(T)).Find(key)!.Set(target, value);
        return target;
    }
}
