namespace Farmstead.Engine;

/// <summary>
/// Draws the fog as thin banks that lie one behind the other between the things of the level: each veils what stands farther
/// away. They drift and are thicker in some places than in others. Signs and prices are drawn after them and stay clear.
/// </summary>
internal sealed class MistBanks(PictureStore pictures, DrawList list)
{
    private const int Count = 10;
    private const int Columns = 12;

    /// <summary>How much thinner or thicker a bank is in places.</summary>
    private const float Unevenness = 0.6f;

    /// <summary>What is left of a fog bank at the window's upper edge: mist lies low, and the sky shines through.</summary>
    private const float AtTop = 0.25f;

    private Fog _fog;
    private Matrix3x2 _levelToWindow;
    private Area _window;
    private int _next;

    public void Begin(in Fog fog, in Matrix3x2 levelToWindow, Area window)
    {
        (_fog, _levelToWindow, _window) = (fog, levelToWindow, window);
        _next = fog.IsSeen && levelToWindow != default ? 0 : Count;
    }

    /// <summary>To be called before the thing itself is drawn.</summary>
    public void DrawBehind(DrawPlace place)
    {
        while (_next < Count && place.IsBefore(HeightOf(_next + 0.5f))) Draw(_next++);
    }

    /// <summary>How high the feet of a bank of fog are. The first bank is the farthest.</summary>
    private float HeightOf(float bank) => float.Lerp(_fog.End, _fog.Start, bank / Count);

    private void Draw(int bank)
    {
        var (far, near) = (HeightOf(bank), HeightOf(bank + 1));
        var opacity = 1 - (1 - _fog.At(far)) / Math.Max(1 - _fog.At(near), 0.001f);
        var (top, middle, bottom) = (_window.Min.Y, ToWindow(far), ToWindow(near));
        var width = _window.Width / Columns;
        for (var column = 0; column < Columns; column++)
        {
            var left = _window.Min.X + column * width;
            var (first, second) = (ColorAt(left), ColorAt(left + width));
            Draw(left, width, top, middle, first * AtTop, second * AtTop, first, second);
            Draw(left, width, middle, bottom, first, second, default, default);
        }

        Vector4 ColorAt(float x)
        {
            var place = (x - _levelToWindow.M31) / _levelToWindow.M11;
            var wave = MathF.Sin(place * 0.7f + bank * 2.1f + (float)Clock.Time * 0.25f) * MathF.Sin(place * 0.31f - bank * 1.3f);
            return _fog.Color.WithAlpha(Math.Clamp(opacity * (1 + Unevenness * wave), 0, 1)).Premultiplied;
        }
    }

    private float ToWindow(float height) => Vector2.Transform(new Vector2(0, height), _levelToWindow).Y;

    private void Draw(
        float left, float width, float top, float bottom, Vector4 first, Vector4 second, Vector4 third, Vector4 fourth)
    {
        var white = pictures.White;
        var quad = list.AddQuad(white.Page, _window);
        quad[0] = new DrawVertex(new Vector2(left, top), first, white.Texture.Min);
        quad[1] = new DrawVertex(new Vector2(left + width, top), second, white.Texture.Min);
        quad[2] = new DrawVertex(new Vector2(left, bottom), third, white.Texture.Min);
        quad[3] = new DrawVertex(new Vector2(left + width, bottom), fourth, white.Texture.Min);
    }
}
