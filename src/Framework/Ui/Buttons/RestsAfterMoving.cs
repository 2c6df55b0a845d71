namespace Farmstead.Ui;

/// <summary>
/// A component by which nothing on its object can be pressed right after that has come or moved: the press was meant for what
/// stood there before.
/// </summary>
public sealed class RestsAfterMoving : Component
{
    private const double Rest = 0.5;

    private CanvasGroup _group = null!;
    private Vector3 _place;
    private double _answersFrom;

    protected override void OnCreated() => _group = Get<CanvasGroup>() ?? Object.Add<CanvasGroup>();

    protected override void OnEnabled() => Begin();

    protected override void OnUpdate()
    {
        if (Transform.Position != _place) Begin();
        else if (Clock.UnscaledTime >= _answersFrom) _group.Interactable = true;
    }

    private void Begin()
    {
        (_place, _answersFrom) = (Transform.Position, Clock.UnscaledTime + Rest);
        _group.Interactable = false;
    }
}
