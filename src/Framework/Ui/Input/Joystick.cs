using Farmstead.Core;

namespace Farmstead.Ui;

/// <summary>What is seen of a joystick on the screen.</summary>
public class CommonInputUiElementBase : Component
{
    /// <summary>On while the joystick can be seen.</summary>
    [Authored] private SwitchableUiElementBase? _switcher;

    public void SetActive(bool isActive) => _switcher?.SwitchActivity(isActive);

    /// <summary>Leans the joystick so many pixels towards a direction.</summary>
    public virtual void SetDirection(Vector2 direction, float magnitude) { }
}

/// <summary>Follows the finger as far as the joystick's ground reaches.</summary>
public sealed class CommonInputUiElementDrag : CommonInputUiElementBase
{
    [Authored] private Transform _stick = null!;
    [Authored] private Image _backgroundImage = null!;

    public override void SetDirection(Vector2 direction, float magnitude) => _stick.LocalPosition =
        new Vector3(direction * Math.Clamp(magnitude, 0, _backgroundImage.Rectangle.Area.Size.X / 2), 0);
}

/// <summary>A joystick that the player steers with.</summary>
public abstract class CommonInputUiControllerBase : Component, IScreenComponent
{
    [Authored] private CommonInputReader _inputReader = null!;
    [Authored] private CommonInputUiElementBase _inputUiElement = null!;

    private bool _isInputPressed;

    public ICanvasVisual VisualRoot { get; set; } = null!;

    public virtual bool IsInputPressed
    {
        get => _isInputPressed;
        protected set
        {
            _isInputPressed = value;
            _inputUiElement.SetActive(CanShow);
        }
    }

    protected virtual bool CanShow => true;

    protected CommonInputUiElementBase Element => _inputUiElement;

    public virtual void Create() { }

    public virtual void Show()
    {
        _inputReader.OnDrag += OnDrag;
        _inputReader.OnPointerUpEvent += OnPointerUp;
        _inputReader.OnPointerDownEvent += OnPointerDown;
        IsInputPressed = false;
        Element.SetDirection(default, 0);
        _inputReader.Initialize();
    }

    public virtual void Hide()
    {
        _inputReader.OnPointerUp();
        _inputReader.Dispose();
        _inputReader.OnDrag -= OnDrag;
        _inputReader.OnPointerUpEvent -= OnPointerUp;
        _inputReader.OnPointerDownEvent -= OnPointerDown;
    }

    protected abstract void OnDrag(NewInputInfo input);

    protected void TryRefreshDirection(Vector2 direction, float magnitude)
    {
        if (IsInputPressed) Element.SetDirection(direction, magnitude);
    }

    protected virtual void OnPointerDown(Vector2 position)
    {
        IsInputPressed = true;
        Element.SetDirection(default, 0);
    }

    protected virtual void OnPointerUp()
    {
        IsInputPressed = false;
        Element.SetDirection(default, 0);
    }
}

/// <summary>Where a fixed joystick leans.</summary>
public enum InputDirectionType
{
    None = 0,

    /// <summary>The joystick leans as far as the finger has gone since the press.</summary>
    InputOffset = 1,

    /// <summary>The joystick leans to where the finger is, as seen from the joystick.</summary>
    OffsetFromThis = 2,
}

/// <summary>A joystick that stays in its place.</summary>
public sealed class CommonInputUiControllerFixed : CommonInputUiControllerBase
{
    [Authored] private InputDirectionType _directionType = InputDirectionType.OffsetFromThis;

    protected override void OnDrag(NewInputInfo input)
    {
        if (_directionType == InputDirectionType.None) return;
        var way = _directionType == InputDirectionType.InputOffset ? input.FullOffset
            : input.MousePosition - new Vector2(Element.Transform.Position.X, Element.Transform.Position.Y);
        TryRefreshDirection(way.Direction(), way.Length());
    }
}

/// <summary>A joystick that comes to the finger.</summary>
public class CommonInputUiControllerFloating : CommonInputUiControllerBase
{
    /// <summary>Whether the joystick is seen only while the player steers.</summary>
    [Authored] private bool _shouldHide;

    protected override bool CanShow => IsInputPressed || !_shouldHide;

    protected override void OnDrag(NewInputInfo input) => TryRefreshDirection(input.Direction, input.Magnitude);

    protected override void OnPointerDown(Vector2 position)
    {
        Element.Transform.Position = new Vector3(position, Element.Transform.Position.Z);
        base.OnPointerDown(position);
    }
}

/// <summary>Comes to the finger and goes back to its place when it is let go.</summary>
public sealed class CommonInputUiControllerFloatingFixed : CommonInputUiControllerFloating
{
    private Vector2 _startPosition;

    public override bool IsInputPressed
    {
        get => base.IsInputPressed;
        protected set
        {
            base.IsInputPressed = value;
            if (!value) Element.Rectangle.AnchoredPosition = _startPosition;
        }
    }

    public override void Create() => _startPosition = Element.Rectangle.AnchoredPosition;
}
