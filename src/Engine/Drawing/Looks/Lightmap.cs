namespace Farmstead.Engine;

/// <summary>
/// Light that was painted beforehand: the colours of a picture are multiplied by those of the drawing that lies over it.
/// </summary>
/// <param name="Direction">
/// From where the light comes, which shows on the edges of things: the redder a point, the farther to the right; the greener, the
/// higher. The middle, #808080, is from nowhere.
/// </param>
/// <param name="ShadowMask">Where something keeps the light away: it is multiplied as well.</param>
public sealed record Lightmap(Sprite Color, Sprite? Direction = null, Sprite? ShadowMask = null);

/// <summary>What is seen of the painted light.</summary>
public enum LightmapsMode
{
    /// <summary>The light has only colours, no direction.</summary>
    NonDirectional,

    /// <summary>The light's colours are seen, and the edges that face it.</summary>
    CombinedDirectional,
}
