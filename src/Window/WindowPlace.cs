using System.Globalization;
using System.Text;

namespace Farmstead.Window;

public enum WindowState
{
    Normal,
    Maximized,
    FullScreen,
}

/// <summary>Where the window stands, in the system's own units, kept in one line of a file between starts.</summary>
public readonly record struct WindowPlace(int X, int Y, int Width, int Height, WindowState State)
{
    private const string FileName = "window";

    /// <summary>
    /// Reads the kept place of the window; none at the first start, and when the file cannot be read or says nothing sensible.
    /// </summary>
    public static WindowPlace? Read(string dataFolder)
    {
        var words = ReadWords(Path.Combine(dataFolder, FileName));
        Span<int> numbers = stackalloc int[4];
        if (words.Length != 5 || !Enum.TryParse<WindowState>(words[4], out var state)) return null;
        for (var i = 0; i < 4; i++)
            if (!int.TryParse(words[i], NumberStyles.AllowLeadingSign, CultureInfo.InvariantCulture, out numbers[i])) return null;
        if (numbers[2] is < 1 or > GraphicsScreen.LongestSide || numbers[3] is < 1 or > GraphicsScreen.LongestSide) return null;
        return new WindowPlace(numbers[0], numbers[1], numbers[2], numbers[3], state);
    }

    /// <summary>The place of this window when it is made no larger than the given size.</summary>
    public WindowPlace Within((int Width, int Height) most) =>
        this with { Width = Math.Min(Width, most.Width), Height = Math.Min(Height, most.Height) };

    /// <summary>
    /// Keeps the place of the window in a file. On a disk that takes nothing, the next start chooses a place again.
    /// </summary>
    public void Write(string dataFolder)
    {
        try
        {
            var line = string.Create(CultureInfo.InvariantCulture, $"{X} {Y} {Width} {Height} {State}");
            new FolderDisk(dataFolder).Replace(FileName, Encoding.UTF8.GetBytes(line));
        }
        catch (Exception exception) when (exception is IOException or UnauthorizedAccessException)
        {
            Log.Warning($"The window's place cannot be kept: {exception.Message}");
        }
    }

    private static string[] ReadWords(string path)
    {
        try
        {
            return File.Exists(path) ? File.ReadAllText(path).Split(' ') : [];
        }
        catch (Exception exception) when (exception is IOException or UnauthorizedAccessException)
        {
            Log.Warning($"The window's place cannot be read: {exception.Message}");
            return [];
        }
    }
}
