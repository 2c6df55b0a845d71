namespace Farmstead.Cafe;

/// <summary>
/// Lets a figure be seen leaping in a curve to the place where it already is, over everything that lies between.
/// </summary>
internal sealed class Leap
{
    private const float Seconds = 0.7f;
    private const float Height = 1.5f;

    /// <summary>The way from the figure's place to where the leap began.</summary>
    private Vector3 _way;

    /// <summary>The share of a figure's leap to its place that is still to come.</summary>
    private float _left;

    public bool IsUnderWay => _left > 0;

    /// <summary>How far from its real place the figure is drawn while it leaps.</summary>
    public Vector3 Offset { get; private set; }

    public void Start(Vector3 way) => (_way, _left) = (way, 1);

    public void Refresh(float deltaTime)
    {
        _left = Math.Max(_left - deltaTime / Seconds, 0);
        Offset = _way * _left + new Vector3(0, 4 * Height * _left * (1 - _left), 0);
    }

    public void Reset() => (_left, Offset) = (0, Vector3.Zero);
}
