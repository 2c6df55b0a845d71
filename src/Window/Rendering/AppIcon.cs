using SkiaSharp;

namespace Farmstead.Window;

/// <summary>
/// The game's sign where a system lists programs and windows, drawn anew for each size so that small ones stay clear.
/// </summary>
public static class AppIcon
{
    /// <summary>The size of the program's icon that a system shows at its usual scale.</summary>
    public const int UsualSize = 32;

    private const string Drawing = "Art/Ui/Shop.svg";

    public static readonly int[] Sizes = [16, 24, 32, 48, 64, 128, 256];

    /// <summary>Reads the drawing of the program's icon; none when it cannot be read.</summary>
    public static SKPicture? Read(string contentFolder) => WindowArt.Read(Path.Combine(contentFolder, Drawing));

    /// <summary>
    /// Gives the game's window its icon. Its drawing is read on another thread, since that takes as long as several frames.
    /// </summary>
    public static async Task ShowIn(GameWindow window, string contentFolder)
    {
        if (await Task.Run(() => Read(contentFolder)) is { } picture) window.SetIcon(picture);
    }

    public static SKBitmap Draw(SKPicture picture, int size)
    {
        using var surface = SKSurface.Create(new SKImageInfo(size, size, SKColorType.Rgba8888, SKAlphaType.Premul));
        surface.Canvas.Translate(size / 2f, size / 2f);
        surface.Canvas.Scale(size / Math.Max(picture.CullRect.Width, picture.CullRect.Height));
        surface.Canvas.DrawPicture(picture, -picture.CullRect.MidX, -picture.CullRect.MidY);
        var bitmap = new SKBitmap(new SKImageInfo(size, size, SKColorType.Rgba8888, SKAlphaType.Unpremul));
        surface.ReadPixels(bitmap.Info, bitmap.GetPixels(), bitmap.RowBytes, 0, 0);
        return bitmap;
    }

    /// <summary>
    /// Writes the icon file by which Windows shows the program: a table of the sizes, then a picture for each.
    /// </summary>
    public static void Write(SKPicture picture, Stream file)
    {
        const int HeadBytes = 6, EntryBytes = 16;
        var pictures = Sizes.Select(size => Encode(picture, size)).ToArray();
        using var writer = new BinaryWriter(file);
        foreach (var head in new[] { 0, 1, Sizes.Length }) writer.Write((ushort)head);
        var place = HeadBytes + EntryBytes * Sizes.Length;
        for (var i = 0; i < Sizes.Length; i++)
        {
            // The icon file has one byte for each size, where 0 means 256.
            writer.Write([(byte)Sizes[i], (byte)Sizes[i], 0, 0, 1, 0, 32, 0]);
            writer.Write(pictures[i].Length);
            writer.Write(place);
            place += pictures[i].Length;
        }
        foreach (var bytes in pictures) writer.Write(bytes);
    }

    private static byte[] Encode(SKPicture picture, int size)
    {
        using var bitmap = Draw(picture, size);
        using var data = bitmap.Encode(SKEncodedImageFormat.Png, 100);
        return data.ToArray();
    }
}
