using System.Reflection;

namespace Farmstead.Engine;

/// <summary>
/// Finds the values of an object that animation clips write into: "scale", "lid.turn", "panel/rect.offset",
/// "panel/glow/CanvasGroup.alpha".
/// </summary>
internal static class MovablePlace
{
    /// <summary>
    /// Finds out how an animation writes up to four numbers to a property of an object; none where there is no such property.
    /// </summary>
    public static Action<Vector4>? Find(SceneObject root, string place, int numbers)
    {
        var slash = place.LastIndexOf('/');
        var dot = place.LastIndexOf('.');
        if (dot < slash) dot = slash;
        var owner = dot > slash ? place[(slash + 1)..dot] : "";
        var field = place[(dot + 1)..];

        var found = slash < 0 ? root : Walk(root, place[..slash]);
        if (owner.Length > 0 && char.IsUpper(owner[0]))
            return found?.Components.FirstOrDefault(c => c.GetType().Name == owner) is { } component
                ? Property(component, field)
                : null;
        if (owner is not ("" or "rect")) found = found is null ? null : Walk(found, owner);
        return found is null ? null : Own(found, field, numbers);
    }

    private static SceneObject? Walk(SceneObject from, string path)
    {
        var names = path.Split('/');
        // The first name in the path to an animated object is looked for below this object, then ever farther up; the others
        // lead on to children.
        var found = from.Find(names[0]);
        for (var above = from.Parent; found is null && above is not null; above = above.Parent) found = above.Find(names[0]);
        foreach (var name in names.Skip(1)) found = found?.Children.FirstOrDefault(child => child.Name == name);
        return found;
    }

    private static Action<Vector4>? Own(SceneObject moved, string field, int numbers) => field switch
    {
        "active" => value => moved.Active = value.X >= 0.5f,
        "turn" => value => moved.Transform.LocalAngles = new Vector3(0, 0, value.X),
        "scale" when numbers == 1 => value => moved.Transform.LocalScale = new Vector3(value.X, value.X, 1),
        "scale" => value => moved.Transform.LocalScale = new Vector3(value.X, value.Y, 1),
        "at" => value => moved.Transform.LocalPosition = new Vector3(value.X, value.Y, moved.Transform.LocalPosition.Z),
        "offset" when moved.Rectangle is { } rectangle => value => rectangle.AnchoredPosition = new Vector2(value.X, value.Y),
        "size" when moved.Rectangle is { } rectangle => value => rectangle.SetSize(new Vector2(value.X, value.Y)),
        _ => null,
    };

    private static Action<Vector4>? Property(Component moved, string name)
    {
        var property = moved.GetType().GetProperty(name, BindingFlags.Instance | BindingFlags.Public | BindingFlags.IgnoreCase);
        if (property?.SetMethod is not { IsPublic: true } setter) return null;
        if (property.PropertyType == typeof(float)) return Wrap<float>(v => v.X);
        if (property.PropertyType == typeof(bool)) return Wrap<bool>(v => v.X >= 0.5f);
        if (property.PropertyType == typeof(int)) return Wrap<int>(v => (int)MathF.Round(v.X));
        if (property.PropertyType == typeof(Vector2)) return Wrap<Vector2>(v => new Vector2(v.X, v.Y));
        if (property.PropertyType == typeof(Color)) return Wrap<Color>(v => new Color(v.X, v.Y, v.Z, v.W));
        return null;

        Action<Vector4> Wrap<T>(Func<Vector4, T> convert)
        {
            var set = setter.CreateDelegate<Action<T>>(moved);
            return value => set(convert(value));
        }
    }
}
