using SkiaSharp;

namespace Farmstead.Engine;

/// <summary>Draws a <see cref="DrawList"/> into memory: for tests, pictures, and machines without graphics card.</summary>
public sealed class SkiaRenderer : IDisposable
{
    /// <summary>The most quads of one draw call: indices have 16 bits.</summary>
    private const int MostQuads = ushort.MaxValue / 4;

    private readonly Dictionary<TexturePage, SKShader> _shaders = [];
    private readonly Dictionary<int, Mesh> _meshes = [];
    private readonly SKPaint _paint = new();
    private SKBitmap _bitmap = new();

    /// <summary>The picture that this renderer has drawn last; valid until it draws the next one.</summary>
    public SKBitmap Bitmap => _bitmap;

    public SKBitmap Render(DrawList list, int width, int height)
    {
        if (_bitmap.Width != width || _bitmap.Height != height)
        {
            _bitmap.Dispose();
            _bitmap = new SKBitmap(new SKImageInfo(width, height, SKColorType.Rgba8888, SKAlphaType.Premul));
        }
        Paint(list, _bitmap);
        foreach (var shader in _shaders.Values) shader.Dispose();
        _shaders.Clear();
        return _bitmap;
    }

    public void Dispose()
    {
        _bitmap.Dispose();
        _paint.Dispose();
    }

    private static SKColor ToSkia(Vector4 color)
    {
        if (color.W <= 0) return SKColor.Empty;
        var plain = color / color.W;
        return new SKColor(ToByte(plain.X), ToByte(plain.Y), ToByte(plain.Z), ToByte(color.W));
        static byte ToByte(float share) => (byte)MathF.Round(Math.Clamp(share, 0, 1) * 255);
    }

    private void Paint(DrawList list, SKBitmap target)
    {
        foreach (ref readonly var run in list.Runs)
            if (run.Texture.Parts is { } parts) Paint(parts, run.Texture.Bitmap);
        using var canvas = new SKCanvas(target);
        canvas.Clear(ToSkia(list.Background.Premultiplied));
        foreach (ref readonly var run in list.Runs)
        {
            canvas.Save();
            if (run.Clip is { } clip) canvas.ClipRect(new SKRect(clip.Min.X, clip.Min.Y, clip.Max.X, clip.Max.Y));
            for (var first = 0; first < run.QuadCount; first += MostQuads)
                Draw(canvas, list, run, run.FirstQuad + first, Math.Min(run.QuadCount - first, MostQuads));
            canvas.Restore();
        }
        canvas.Flush();
    }

    private void Draw(SKCanvas canvas, DrawList list, in DrawRun run, int firstQuad, int count)
    {
        var mesh = MeshFor(count);
        mesh.Fill(list.Vertices.Slice(firstQuad * 4, count * 4), new Vector2(run.Texture.Width, run.Texture.Height));
        using var vertices = SKVertices.CreateCopy(
            SKVertexMode.Triangles, mesh.Positions, mesh.Textures, mesh.Colors, mesh.Indices);
        _paint.Shader = ShaderOf(run.Texture);
        _paint.BlendMode = run.Blending == Blending.Additive ? SKBlendMode.Plus : SKBlendMode.SrcOver;
        canvas.DrawVertices(vertices, SKBlendMode.Modulate, _paint);
    }

    private Mesh MeshFor(int quads)
    {
        var room = (int)Math.Min(BitOperations.RoundUpToPowerOf2((uint)quads), MostQuads);
        if (!_meshes.TryGetValue(room, out var mesh)) _meshes.Add(room, mesh = new Mesh(room));
        return mesh;
    }

    private unsafe SKShader ShaderOf(TexturePage page)
    {
        if (_shaders.TryGetValue(page, out var shader)) return shader;
        var info = new SKImageInfo(page.Width, page.Height, SKColorType.Rgba8888, SKAlphaType.Premul);
        // The pixels of a texture page never move in memory, so the renderer can read them where they lie.
        fixed (byte* pixels = page.Pixels)
        using (var image = SKImage.FromPixels(info, (nint)pixels, page.Width * 4))
            shader = image.ToShader(SKShaderTileMode.Clamp, SKShaderTileMode.Clamp, new SKSamplingOptions(SKFilterMode.Linear));
        _shaders.Add(page, shader);
        return shader;
    }

    /// <summary>
    /// The corners of all four-cornered pieces that are drawn in one call. The drawing library takes whole arrays only, so
    /// there are some of each size. What a run leaves over has no area.
    /// </summary>
    private sealed class Mesh
    {
        public Mesh(int quads)
        {
            Positions = new SKPoint[quads * 4];
            Textures = new SKPoint[quads * 4];
            Colors = new SKColor[quads * 4];
            Indices = new ushort[quads * 6];
            ReadOnlySpan<int> corners = [0, 1, 2, 2, 1, 3];
            for (var i = 0; i < Indices.Length; i++) Indices[i] = (ushort)(i / 6 * 4 + corners[i % 6]);
        }

        public SKPoint[] Positions { get; }

        public SKPoint[] Textures { get; }

        public SKColor[] Colors { get; }

        public ushort[] Indices { get; }

        public void Fill(ReadOnlySpan<DrawVertex> vertices, Vector2 textureSize)
        {
            for (var i = 0; i < vertices.Length; i++)
            {
                ref readonly var vertex = ref vertices[i];
                Positions[i] = new SKPoint(Snap(vertex.Position.X), Snap(vertex.Position.Y));
                Textures[i] = new SKPoint(vertex.Texture.X * textureSize.X, vertex.Texture.Y * textureSize.Y);
                Colors[i] = ToSkia(vertex.Color);
            }
            Positions.AsSpan(vertices.Length).Clear();
        }

        /// <summary>
        /// Rounds places as graphics cards do, so that neighbouring quads meet: else pixels in the middle of which they meet
        /// may be left out.
        /// </summary>
        private static float Snap(float position) => MathF.Round(position * 256) / 256;
    }
}
