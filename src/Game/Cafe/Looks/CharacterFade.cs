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

    [Authored(Own = true)] private CanvasGroup _group = null!;

    private Vector3 _size;
    private float _progress;

    public void Refresh(float deltaTime)
    {
        if (_progress < 1) Apply(Math.Min(_progress + deltaTime / Seconds, 1));
    }

    protected override void CreateImpl() => _size = Character.Transform.LocalScale;

    protected override void InitializeImpl() => Apply(0);

    private void Apply(float progress)
    {
        _progress = progress;
        _group.Alpha = progress;
        Character.Transform.LocalScale = _size * float.Lerp(FirstSize, 1, progress);
    }
}
