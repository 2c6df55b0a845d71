/*
 * Sets a field or property by its content key through reflection, so that tests can fill members
 * that are not public.
 */
using System.Reflection;

namespace Farmstead.Tests;

/// <summary>Writes authored fields as a content file would.</summary>
internal static class Authoring
{
    public static T With<T>(this T target, string key, object? value) where T : notnull
    {
        // Goes up class by class, because a search on the derived type does not return private
        // fields of its bases. The nearest match wins.
        for (var type = target.GetType(); type is not null; type = type.BaseType)
        {
            const BindingFlags declared = BindingFlags.Instance | BindingFlags.Public | BindingFlags.NonPublic | BindingFlags.DeclaredOnly;
            // The key "states" matches the field _states or the property States, and the field
            // goes first.
            var field = type.GetField($"_{key}", declared);
            var property = type.GetProperty(char.ToUpperInvariant(key[0]) + key[1..], declared);
            if (((MemberInfo?)field ?? property) is not { } member) continue;
            // Keeps tests from setting what content could not: the member or the class that
            // declares it must carry the attribute.
            Assert.True(member.IsDefined(typeof(AuthoredAttribute)) || type.IsDefined(typeof(AuthoredAttribute)), $"{key} is not authored");
            field?.SetValue(target, value);
            if (field is null) property!.SetValue(target, value);
            return target;
        }
        throw new ArgumentException($"{target.GetType().Name} has no field {key}.", nameof(key));
    }
}
