using Farmstead.Cameras;

namespace Farmstead.Levels;

/// <summary>
/// Lets things of the level feel the finger that lies on them, whatever becomes of the press: the ball, the bell and the crates,
/// for example. What lies below the interface or in the shade of a station's popup feels nothing.
/// </summary>
public sealed class CommonClickableGameElementsController : Component
{
    /// <summary>The layers of the things that can be pressed; left out, all.</summary>
    [Authored(Words = typeof(LayerNames))] private List<string> _clickableLayers = [];

    /// <summary>The camera through which the player sees the things that can be pressed.</summary>
    [Authored] private ProjectCameraType _cameraType = ProjectCameraType.Default;

    private CommonClickableGameElement? _pressedElement;
    private int _mask;

    /// <summary>Raised by a press that meets the interface, or nothing that can be pressed.</summary>
    public event Action? OnMissClickEvent;

    protected override void OnCreated() => _mask =
        _clickableLayers.Count == 0 ? ~0 : _clickableLayers.Sum(static name => 1 << Layers.Find(name));

    protected override void OnDisabled() => Release();

    protected override void OnUpdate()
    {
        if (Input.WentDown(PointerButton.Left)) Press(Input.Position);
        // A short tap goes down and up within one frame.
        if (!Input.IsHeld(PointerButton.Left)) Release();
    }

    private void Press(Vector2 point)
    {
        if (PointerHits.IsOverInterface(point, out _) || FindThing(point) is not { } thing)
        {
            OnMissClickEvent?.Invoke();
            return;
        }
        if (Get<Level>()?.LevelPopupController.IsShading == true) return;
        _pressedElement = thing.Get<CommonClickableGameElement>();
        _pressedElement?.ButtonDown();
    }

    private void Release()
    {
        if (_pressedElement.Exists()) _pressedElement.ButtonUp();
        _pressedElement = null;
    }

    private BoxCollider? FindThing(Vector2 point) =>
        CameraUtils.GetCamera(_cameraType) is { } camera ? Colliders.FindTopmost(camera.ScreenToWorld(point), _mask) : null;
}
