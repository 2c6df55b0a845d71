namespace Farmstead.Cafe;

/// <summary>
/// Lets somebody who comes appear softly, such as a guest of honour where the player has called them. All others come from
/// behind something or from outside the picture, and leave in the same way.
/// </summary>
public sealed class CharacterFade : CharacterController
{
    private const float Seconds = 0.15f;

    /// <summary>How large figures are when they begin to appear.</summary>
    private const float FirstSize = 0.85f;

    private const float RiseSeconds = 0.35f;

    /// <summary>How far people duck behind the lowest bushes.</summary>
    private const float FirstHeight = 0.55f;

    /// <summary>
    /// Whether the figure comes from behind something: it rises there, since a hat that fades in above a bush belongs to nobody.
    /// </summary>
    [Authored] private bool _isHidden;

    [Authored(Own = true)] private CanvasGroup _group = null!;
    [Authored(Own = true)] private Skeleton _figure = null!;

    private Vector3 _size;
    private float _progress;

    public void Refresh(float deltaTime)
    {
        if (_progress < 1) Apply(Math.Min(_progress + deltaTime / Seconds, 1));
        if (_figure.ScaleY < 1) _figure.ScaleY = Math.Min(_figure.ScaleY + deltaTime * (1 - FirstHeight) / RiseSeconds, 1);
    }

    protected override void CreateImpl() => _size = Character.Transform.LocalScale;

    protected override void InitializeImpl()
    {
        Apply(0);
        _figure.ScaleY = _isHidden ? FirstHeight : 1;
    }

    private void Apply(float progress)
    {
        _progress = progress;
        _group.Alpha = _isHidden ? 1 : progress;
        Character.Transform.LocalScale = _size * float.Lerp(FirstSize, 1, progress);
    }
}
