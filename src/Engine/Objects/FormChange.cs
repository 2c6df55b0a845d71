using System.Collections;

namespace Farmstead.Engine;

/// <summary>
/// Gives what an object holds another form while it lives. Its parts, such as the things that an animal can do, stay the same
/// ones: each only gets those values that differ in the two forms.
/// </summary>
internal static class FormChange
{
    /// <param name="now">What the object holds.</param>
    /// <param name="before">The form that it had.</param>
    /// <param name="after">The form that it gets.</param>
    /// <returns>What the object holds from now on.</returns>
    public static object? Apply(object? now, object? before, object? after)
    {
        if (Equals(before, after) || ReferenceEquals(now, after)) return now;
        if (now is null || before is null || after is null || Copier.IsWhole(now) || now is IDictionary
            || now.GetType() != before.GetType() || now.GetType() != after.GetType())
            return Copier.CopyValues(after);
        if (now is not IList parts)
        {
            foreach (var field in AuthoredType.Of(now.GetType()).Fields)
                field.Set(now, Apply(field.Get(now), field.Get(before), field.Get(after)));
            return now;
        }
        var (old, wanted) = ((IList)before, (IList)after);
        if (parts.Count != old.Count || parts.Count != wanted.Count) return Copier.CopyValues(after);
        for (var i = 0; i < parts.Count; i++) parts[i] = Apply(parts[i], old[i], wanted[i]);
        return now;
    }
}
