/*
 * Sets a private authored field through reflection, finding it by its key with an underscore in
 * front, and returns the target so that calls can be chained.
 */
using System.Reflection;

namespace Farmstead.Game.Tests;

/// <summary>Writes authored fields as a content file would.</summary>
internal static class Authoring
{
    public static T With<T>(this T target, string key, object? value) where T : notnull
    {
        // Reflection does not show a base class's private fields through a derived type, so each
        // type is asked for its own, from the most derived upwards.
        for (var type = target.GetType(); type is not null; type = type.BaseType)
        {
            var field = type.GetField($"_{key}", BindingFlags.Instance | BindingFlags.NonPublic | BindingFlags.DeclaredOnly);
            if (field is null) continue;
            Assert.True(field.IsDefined(typeof(AuthoredAttribute)), $"{key} is not authored");
            field.SetValue(target, value);
            return target;
        }
        throw new ArgumentException($"{target.GetType().Name} has no field {key}.", nameof(key));
    }
}
