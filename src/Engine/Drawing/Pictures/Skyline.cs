namespace Farmstead.Engine;

/// <summary>
/// The free room of a page of pictures: packs rectangles onto the outline of what already lies there, as low as they fit.
/// </summary>
internal sealed class Skyline(int width, int height)
{
    private readonly List<(int X, int Y, int Width)> _steps = [(0, 0, width)];

    public bool TryTake(int wantedWidth, int wantedHeight, out int x, out int y)
    {
        (x, y) = (0, int.MaxValue);
        var best = -1;
        for (var i = 0; i < _steps.Count; i++)
        {
            if (FindHeight(i, wantedWidth) is not { } top || top + wantedHeight > height || top >= y) continue;
            (best, x, y) = (i, _steps[i].X, top);
        }
        if (best < 0) return false;
        Cover(best, x, y + wantedHeight, wantedWidth);
        return true;
    }

    /// <summary>
    /// How high a picture comes to lie on a texture page when it starts at a step of the outline; none where it does not fit.
    /// </summary>
    private int? FindHeight(int step, int wantedWidth)
    {
        if (_steps[step].X + wantedWidth > width) return null;
        var top = 0;
        for (var rest = wantedWidth; rest > 0; rest -= _steps[step++].Width) top = Math.Max(top, _steps[step].Y);
        return top;
    }

    private void Cover(int step, int x, int y, int coveredWidth)
    {
        _steps.Insert(step, (x, y, coveredWidth));
        var end = x + coveredWidth;
        while (step + 1 < _steps.Count && _steps[step + 1].X < end)
        {
            var next = _steps[step + 1];
            _steps.RemoveAt(step + 1);
            if (next.X + next.Width <= end) continue;
            _steps.Insert(step + 1, (end, next.Y, next.X + next.Width - end));
        }
    }
}
