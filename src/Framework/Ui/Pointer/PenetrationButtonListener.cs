namespace Farmstead.Ui;

/// <summary>
/// Hears a press and hands it on to what lies beneath, which is pressed and clicked as if nothing lay above it. The wheel and
/// the resting mouse reach that, too.
/// </summary>
public sealed class PenetrationButtonListener : ButtonListener, IDrag, IScroll
{
    private readonly List<PointerHit> _raycastCache = [];
    private PointerRecord? _pointer;
    private bool _isProcessPenetration;

    public event Action<PointerRecord>? EventPointerDrag;

    /// <summary>Raised when the wheel is turned, before what lies beneath scrolls.</summary>
    public event Action? EventScroll;

    public override void OnPointerDown(PointerRecord pointer)
    {
        base.OnPointerDown(pointer);
        // A second finger may come while the press of the first one still goes through this button.
        if (_pointer is not null || GetGraphics() is not { } graphic) return;
        _pointer = pointer;
        graphic.IsPointerTarget = false;
        PointerHits.FindAll(pointer.Position, _raycastCache);
        _isProcessPenetration = _raycastCache.Count > 0;
        if (_isProcessPenetration) CustomStandaloneInputModule.OverridePressResult = _raycastCache[0];
        _raycastCache.Clear();
        CustomStandaloneInputModule.OnMouseRelease += OnRelease;
    }

    public void OnDrag(PointerRecord pointer) => EventPointerDrag?.Invoke(pointer);

    public void OnScroll(PointerRecord pointer) => EventScroll?.Invoke();

    protected override void OnDisabled()
    {
        base.OnDisabled();
        Close();
    }

    private void OnRelease()
    {
        // The finger whose press this button has passed on to what lies beneath may still be down: then another one was
        // lifted.
        if (_pointer is not { RawPressed: null } pointer) return;
        var hasPenetrated = _isProcessPenetration;
        Close();
        if (!hasPenetrated) return;
        EventDispatch.Send(Object, pointer, static (IPointerUp handler, PointerRecord p) => handler.OnPointerUp(p));
        if (pointer.WasCancelled) return;
        EventDispatch.Send(Object, pointer, static (IPointerClick handler, PointerRecord p) => handler.OnPointerClick(p));
    }

    private void Close()
    {
        if (_pointer is null) return;
        (_pointer, _isProcessPenetration) = (null, false);
        CustomStandaloneInputModule.OnMouseRelease -= OnRelease;
        if (GetGraphics() is { } graphic) graphic.IsPointerTarget = true;
    }
}
