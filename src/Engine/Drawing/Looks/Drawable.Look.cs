namespace Farmstead.Engine;

public abstract partial class Drawable
{
    private static readonly int TintId = DrawValues.IdOf(Material.TintName);
    private static readonly int FlashId = DrawValues.IdOf(Material.FlashName);
    private static readonly int GreyId = DrawValues.IdOf(Material.GreyName);

    /// <summary>Looks that are shared with other things; the first one counts.</summary>
    [Authored] private Material[] _materials = [];

    private DrawValues?[] _values = [];

    public IReadOnlyList<Material> Materials
    {
        get => _materials;
        set => _materials = [.. value];
    }

    /// <summary>Copies this thing's own values, which win over those of the material with that number.</summary>
    public void GetValues(DrawValues into, int material = 0)
    {
        if (material < _values.Length && _values[material] is { } values) into.CopyFrom(values);
        else into.Clear();
    }

    public void SetValues(DrawValues values, int material = 0)
    {
        if (material >= _values.Length) Array.Resize(ref _values, material + 1);
        (_values[material] ??= new DrawValues()).CopyFrom(values);
    }

    /// <summary>The tint, how far it is on its way to white, and whether its colours are taken away.</summary>
    internal (Color Tint, float Flash, PictureFilter Filter) GetLook()
    {
        if (_values.Length == 0 && _materials.Length == 0) return (Color.White, 0, PictureFilter.None);
        var tint = Find(TintId) is { } color ? color.Color : Color.White;
        var isGrey = Find(GreyId) is { Number: >= 0.5f };
        return (tint, Math.Clamp(Find(FlashId)?.Number ?? 0, 0, 1), isGrey ? PictureFilter.Grey : PictureFilter.None);
    }

    private DrawValue? Find(int id)
    {
        if (_values is [{ } own, ..] && own.TryGet(id, out var value)) return value;
        return _materials is [{ } shared, ..] && shared.Exists() && shared.Values.TryGet(id, out value) ? value : null;
    }
}
