using SkiaSharp;
using Svg.Skia;

namespace Farmstead.Window;

/// <summary>Drawings that belong to the window and not to the game in it: its icon, the wall around the game.</summary>
internal static class WindowArt
{
    /// <summary>
    /// Reads a drawing for the game's window, such as its icon; none for one that cannot be read: the log names it, and the
    /// window does without.
    /// </summary>
    public static SKPicture? Read(string path)
    {
        try
        {
            return new SKSvg().Load(path);
        }
        catch (Exception exception)
        {
            Log.Error($"{path} cannot be shown: {exception.Message}");
            return null;
        }
    }
}
