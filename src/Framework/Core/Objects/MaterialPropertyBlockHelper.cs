namespace Farmstead.Core;

/// <summary>Gives one drawn object material values of its own, where it shares the material with others.</summary>
public sealed class MaterialPropertyBlockHelper(Drawable renderer, int materialIndex = 0)
{
    private readonly DrawValues _block = new();
    private bool _isBatching;

    /// <summary>
    /// Begins a change of an object's material values: those that are set until <see cref="End"/> are seen all at once.
    /// </summary>
    public void Begin()
    {
        Pull();
        _isBatching = true;
    }

    public void End()
    {
        _isBatching = false;
        Push();
    }

    /// <summary>Lets the object be drawn just as its material says, without any values of its own.</summary>
    public void Clear()
    {
        _block.Clear();
        Push();
    }

    public float GetFloat(int propertyId) => Get(propertyId).Number;

    public int GetInt(int propertyId) => (int)Get(propertyId).Number;

    public Vector4 GetVector(int propertyId) => Get(propertyId).Vector;

    public Color GetColor(int propertyId) => Get(propertyId).Color;

    public Matrix4x4 GetMatrix(int propertyId) => Get(propertyId).Other is Matrix4x4 matrix ? matrix : Matrix4x4.Identity;

    public Sprite? GetTexture(int propertyId) => Get(propertyId).Other as Sprite;

    public void SetFloat(int propertyId, float value) => Set(propertyId, value);

    public void SetInt(int propertyId, int value) => Set(propertyId, value);

    public void SetVector(int propertyId, Vector4 value) => Set(propertyId, value);

    public void SetColor(int propertyId, Color value) => Set(propertyId, value);

    public void SetMatrix(int propertyId, Matrix4x4 value) => Set(propertyId, new DrawValue(default, value));

    public void SetTexture(int propertyId, Sprite? value) => Set(propertyId, new DrawValue(default, value));

    /// <summary>The object's own value for a property of the material, else that of the material.</summary>
    private DrawValue Get(int propertyId)
    {
        Pull();
        if (_block.TryGet(propertyId, out var value)) return value;
        if (materialIndex < renderer.Materials.Count) renderer.Materials[materialIndex].Values.TryGet(propertyId, out value);
        return value;
    }

    private void Set(int propertyId, DrawValue value)
    {
        Pull();
        _block[propertyId] = value;
        Push();
    }

    private void Pull()
    {
        if (!_isBatching) renderer.GetValues(_block, materialIndex);
    }

    private void Push()
    {
        if (!_isBatching) renderer.SetValues(_block, materialIndex);
    }
}
