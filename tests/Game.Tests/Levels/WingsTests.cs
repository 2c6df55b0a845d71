using SkiaSharp;
using Svg.Skia;

namespace Farmstead.Game.Tests.Levels;

/// <summary>In a wide window the ground of a place goes on to both sides.</summary>
public sealed class WingsTests
{
    /// <summary>Each drawing begins so many units before the one to its left ends.</summary>
    private const int Overlap = 10;

    /// <summary>A terrace or a fence may end at the edge of a drawing, but no hill, sky or street.</summary>
    private const int MostRows = 64;

    /// <summary>Above and below, nothing is seen in a window that shows the sides.</summary>
    private static readonly Range Seen = 240..2160;

    private static readonly string Art = Path.Combine(TestHost.GameContent, "Art");

    [Fact]
    public void ItHasNoSeam()
    {
        var (seams, mistakes) = (0, new List<string>());
        foreach (var file in Directory.EnumerateFiles(Path.Combine(Art, "Wings"), "*Left.svg", SearchOption.AllDirectories))
        {
            var (folder, hour) = (Path.GetDirectoryName(file)!, Path.GetFileName(file)[..^"Left.svg".Length]);
            var place = Path.Combine(Art, "Places", Path.GetFileName(folder) + (hour == "Day" ? "" : hour) + ".svg");
            var row = new[] { Side("FarLeft"), Side("Left"), place, Side("Right"), Side("FarRight") };
            foreach (var (left, right) in row.Zip(row.Skip(1)).Where(static two => File.Exists(two.First) && File.Exists(two.Second)))
            {
                seams++;
                if (CountDifferentRows(left, right) is > MostRows and var rows)
                    mistakes.Add($"{Path.GetRelativePath(Art, right)} goes on differently than {Path.GetRelativePath(Art, left)} ends, in {rows} rows.");
            }

            string Side(string side) => Path.Combine(folder, $"{hour}{side}.svg");
        }
        Assert.True(seams > 0 && mistakes.Count == 0, string.Join("\n", mistakes.Distinct()));
    }

    private static int CountDifferentRows(string left, string right)
    {
        using var end = DrawColumn(left, static width => width - Overlap / 2);
        using var beginning = DrawColumn(right, static _ => Overlap / 2);
        return Enumerable.Range(0, end.Height).Take(Seen).Count(row => AreDifferent(end.GetPixel(0, row), beginning.GetPixel(0, row)));
    }

    private static SKBitmap DrawColumn(string file, Func<float, float> findPlace)
    {
        using var drawing = new SKSvg();
        var picture = drawing.Load(file)!;
        var column = new SKBitmap(1, (int)picture.CullRect.Height);
        using var canvas = new SKCanvas(column);
        canvas.Translate(-findPlace(picture.CullRect.Width), 0);
        canvas.DrawPicture(picture);
        return column;
    }

    private static bool AreDifferent(SKColor one, SKColor other) =>
        Math.Max(Math.Abs(one.Red - other.Red), Math.Max(Math.Abs(one.Green - other.Green), Math.Abs(one.Blue - other.Blue))) > 40;
}
