namespace Farmstead.Cafe;

/// <summary>
/// Where a figure looks while it stands: after somebody who passes, after a toy, or to a neighbour to whom it nods.
/// </summary>
public sealed class Glance
{
    /// <summary>The distance, in units of the level, from which on the figure turns its head as far as it goes.</summary>
    private const float FullTurn = 2.5f;

    /// <summary>Figures face half aside, so that their heads turn less to that side than to the other.</summary>
    private const float SideAhead = 0.45f;

    /// <summary>How quickly the head follows: the share of the way that it goes in a second.</summary>
    private const float Ease = 6;

    private const float NodLength = 0.9f;

    private Transform? _seen;
    private float _left;
    private float _nod;
    private Vector2 _gaze;

    /// <summary>Whether the figure looks at somebody or something.</summary>
    public bool IsUnderWay => _left > 0;

    /// <summary>How long the figure has looked at nobody, in seconds.</summary>
    public float Rest { get; private set; }

    /// <summary>Lets the figure look at somebody or something for some seconds.</summary>
    /// <param name="nodsAfter">The seconds until it nods to them; none for a mere look.</param>
    public void Begin(Transform seen, float seconds, float? nodsAfter = null)
    {
        (_seen, _left, Rest) = (seen, seconds, 0);
        _nod = nodsAfter is { } wait ? -wait : NodLength;
    }

    public void End() => (_seen, _left) = (null, 0);

    public void Reset()
    {
        End();
        (_gaze, Rest) = (Vector2.Zero, 0);
    }

    /// <summary>Moves the figure's head on.</summary>
    public void Refresh(Character self, Skeleton figure, float deltaTime)
    {
        if (_left > 0) _left -= deltaTime;
        else Rest += deltaTime;
        var wanted = Vector2.Zero;
        if (_left > 0 && _seen.Exists())
        {
            var way = (_seen.Position - self.CenterPoint.Position) / FullTurn;
            wanted = new Vector2(Math.Clamp(way.X * figure.ScaleX, -1, SideAhead), Math.Clamp(way.Y, -1, 1));
        }
        _gaze = Vector2.Lerp(_gaze, wanted, Math.Min(Ease * deltaTime, 1));
        if (_nod < NodLength) _nod += deltaTime;
        // A nod goes down twice, the second time less.
        var nod = _nod is > 0 and < NodLength ? MathF.Sin(_nod / NodLength * 2 * MathF.Tau) * (1 - _nod / NodLength) : 0;
        figure.Gaze = _gaze - new Vector2(0, nod);
    }
}
