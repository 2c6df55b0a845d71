/*
 * Reads and writes the values that one renderer holds for one of its material slots, leaving the
 * shared material untouched. Getters go through Get, which falls back to the material, and setters
 * through Set. Both load the renderer's values into the same reused block first, so its content
 * counts only within a call.
 */
namespace Farmstead.Core;

/// <summary>Gives one thing values of its own for its look, where it shares a material with others.</summary>
public sealed class MaterialPropertyBlockHelper(Drawable renderer, int materialIndex = 0)
{
    private readonly DrawValues _block = new();

    public float GetFloat(int propertyId) => Get(propertyId).Number;

    /// <summary>
    /// Numbers are read as one kind, and the cast drops any fraction: 2.9 gives 2.
    /// </summary>
    public int GetInt(int propertyId) => (int)Get(propertyId).Number;

    public Vector4 GetVector(int propertyId) => Get(propertyId).Vector;

    public Color GetColor(int propertyId) => Get(propertyId).Color;

    /// <summary>
    /// Null also when the value found holds something other than a sprite.
    /// </summary>
    public Sprite? GetTexture(int propertyId) => Get(propertyId).Other as Sprite;

    public void SetFloat(int propertyId, float value) => Set(propertyId, value);

    public void SetInt(int propertyId, int value) => Set(propertyId, value);

    public void SetVector(int propertyId, Vector4 value) => Set(propertyId, value);

    public void SetColor(int propertyId, Color value) => Set(propertyId, value);

    public void SetTexture(int propertyId, Sprite? value) => Set(propertyId, new DrawValue(default, value));

    /// <summary>The own value, else that of the material.</summary>
    private DrawValue Get(int propertyId)
    {
        renderer.GetValues(_block, materialIndex);
        if (_block.TryGet(propertyId, out var value)) return value;
        // A slot beyond the material list is skipped.
        if (materialIndex < renderer.Materials.Count) renderer.Materials[materialIndex].Values.TryGet(propertyId, out value);
        return value;
    }

    private void Set(int propertyId, DrawValue value)
    {
        // Loaded before the change because the whole block is handed back, and the renderer's
        // other values have to go with it.
        renderer.GetValues(_block, materialIndex);
        _block[propertyId] = value;
        renderer.SetValues(_block, materialIndex);
    }
}
