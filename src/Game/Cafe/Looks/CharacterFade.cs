namespace Farmstead.Cafe;

/// <summary>
/// Shows somebody who comes and goes only where neither the screen's edge nor its buttons would hide a part of them: they appear
/// softly on their way in, and disappear on their way out.
/// </summary>
public sealed class CharacterFade : CharacterController
{
    private const float Seconds = 0.15f;

    /// <summary>How large figures are when they begin to appear.</summary>
    private const float FirstSize = 0.85f;

    [Authored(Own = true)] private CanvasGroup _group = null!;

    private Vector3 _size;
    private float _progress;

    /// <summary>Whether all of the figure is seen, or will be in a moment.</summary>
    public bool IsShown { get; private set; }

    public void Refresh(float deltaTime)
    {
        var setup = Character.Level!.Setup;
        var mover = Character.MovingController;
        var seenAt = mover.MovingTransform.Position;
        var soon = mover.Velocity * Seconds;
        IsShown = setup.IsInSight(mover.Destination)
            ? IsShown || setup.IsInSight(seenAt)
            // A figure that has stepped aside returns to its way in a moment: its place there must be in sight as well.
            : IsShown && setup.IsInSight(seenAt + soon) && setup.IsInSight(mover.CurrentPosition + soon);
        Apply(Math.Clamp(_progress + (IsShown ? deltaTime : -deltaTime) / Seconds, 0, 1));
    }

    protected override void CreateImpl()
    {
        base.CreateImpl();
        _size = Character.Transform.LocalScale;
    }

    protected override void InitializeImpl()
    {
        base.InitializeImpl();
        IsShown = false;
        Apply(0);
    }

    private void Apply(float progress)
    {
        _progress = progress;
        _group.Alpha = progress;
        Character.Transform.LocalScale = _size * float.Lerp(FirstSize, 1, progress);
    }
}
