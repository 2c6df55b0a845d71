namespace Farmstead.Ui;

// The switches below change how an element of the interface looks or where it lies.

/// <summary>What a switch can change of a picture.</summary>
[Flags]
public enum ImageSwitchType
{
    None = 0,
    Color = 1,
    Sprite = 2,

    /// <summary>While the switch is off, the pointer goes through the picture.</summary>
    RaycastTarget = 4,
}

/// <summary>Gives a picture another colour or shows another one.</summary>
public sealed class SwitchableUiImageElement : SwitchableUiElementBase
{
    /// <summary>The picture that changes; left out, the one on this same object.</summary>
    [Authored] private Image? _image;

    [Authored] private ImageSwitchType _type;
    [Authored] private Color _enableColor = Color.White;
    [Authored] private Color _disableColor = Color.White;
    [Authored] private Sprite? _enableSprite;
    [Authored] private Sprite? _disableSprite;

    public Sprite? EnabledSprite => _enableSprite;

    // New pictures for a switch of the interface are not seen before the next time that it is switched.

    public void SetupEnabledSprite(Sprite? sprite) => _enableSprite = sprite;

    public void SetupDisabledSprite(Sprite? sprite) => _disableSprite = sprite;

    public void SetupEnabledColor(Color color) => _enableColor = color;

    public void SetupDisabledColor(Color color) => _disableColor = color;

    public void SetupCustomSprites(Sprite? enabledSprite, Sprite? disabledSprite) =>
        (_enableSprite, _disableSprite) = (enabledSprite, disabledSprite);

    protected override void SetActivity(bool isActive)
    {
        if ((_image ??= Get<Image>()) is not { } image) return;
        if (_type.HasFlag(ImageSwitchType.Color)) image.Color = isActive ? _enableColor : _disableColor;
        if (_type.HasFlag(ImageSwitchType.Sprite)) image.Sprite = isActive ? _enableSprite : _disableSprite;
        if (_type.HasFlag(ImageSwitchType.RaycastTarget)) image.IsPointerTarget = isActive;
    }
}

/// <summary>What a switch can change of a text.</summary>
[Flags]
public enum TextSwitchType
{
    None = 0,
    Color = 1,
    Text = 2,

    /// <summary>While the switch is off, the text is struck through.</summary>
    StrikeThrough = 4,
    ColorInfo = 8,
}

/// <summary>Gives a text another colour or other words.</summary>
public sealed class SwitchableUiTextElement : SwitchableUiElementBase
{
    /// <summary>The text that changes; left out, the one on this same object.</summary>
    [Authored] private TextUniversal? _textUniversal;

    [Authored] private TextSwitchType _type;
    [Authored] private Color _enableColor = Color.White;
    [Authored] private Color _disableColor = Color.White;
    [Authored] private TextColorInfo _enableColorInfo = new();
    [Authored] private TextColorInfo _disableColorInfo = new();
    [Authored(Text = true, Optional = true)] private string _enableText = "";
    [Authored(Text = true, Optional = true)] private string _disableText = "";

    public bool HasText => (_textUniversal ??= Get<TextUniversal>()) is not null;

    public void SetupEnabledColor(Color color) => _enableColor = color;

    protected override void SetActivity(bool isActive)
    {
        if (!HasText) return;
        var text = _textUniversal!;
        if (_type.HasFlag(TextSwitchType.Color)) text.Color = isActive ? _enableColor : _disableColor;
        if (_type.HasFlag(TextSwitchType.Text)) text.SetText(isActive ? _enableText : _disableText, true);
        if (_type.HasFlag(TextSwitchType.StrikeThrough)) text.SetStrikeThrough(!isActive);
        if (_type.HasFlag(TextSwitchType.ColorInfo)) text.ColorInfo = isActive ? _enableColorInfo : _disableColorInfo;
    }
}

/// <summary>Fades everything below a canvas group, and can take its buttons out of use.</summary>
public sealed class SwitchableUiCanvasGroupElement : SwitchableUiElementBase
{
    /// <summary>The group that changes; left out, the one on this same object.</summary>
    [Authored] private CanvasGroup? _canvasGroup;

    [Authored] private float _enabledAlpha = 1;
    [Authored] private float _disabledAlpha = 0.5f;

    /// <summary>Whether buttons do nothing while the switch is off.</summary>
    [Authored] private bool _withRaycastTarget;

    protected override void SetActivity(bool isActive)
    {
        if ((_canvasGroup ??= Get<CanvasGroup>()) is not { } group) return;
        group.Alpha = isActive ? _enabledAlpha : _disabledAlpha;
        if (_withRaycastTarget) group.Interactable = isActive;
    }
}

/// <summary>Draws an object with other materials.</summary>
public sealed class SwitchableMaterialUiElement : SwitchableUiElementBase
{
    /// <summary>What changes its material; left out, what this same object draws.</summary>
    [Authored] private Drawable? _renderer;

    [Authored] private Material[] _activeMaterials = [];
    [Authored] private Material[] _inactiveMaterials = [];

    protected override void SetActivity(bool isActive)
    {
        if ((_renderer ??= Get<Drawable>()) is { } painted) painted.Materials = isActive ? _activeMaterials : _inactiveMaterials;
    }
}

/// <summary>What a switch can change of a rectangle.</summary>
[Flags]
public enum RectSwitchType
{
    None = 0,
    AnchoredPosition = 1,
    SizeDelta = 2,
    AnchorMin = 4,
    AnchorMax = 8,
    Pivot = 16,
}

/// <summary>The place and size of a rectangle.</summary>
[Authored]
public record struct RectPlace(Vector2 AnchoredPosition, Vector2 SizeDelta, Vector2 AnchorMin, Vector2 AnchorMax, Vector2 Pivot);

/// <summary>Moves something on a canvas or changes its size.</summary>
public sealed class RectSwitchableUiElement : SwitchableUiElementBase
{
    /// <summary>The rectangle that changes; left out, the one of this same object.</summary>
    [Authored] private Rectangle? _rect;

    [Authored] private RectSwitchType _type;
    [Authored] private RectPlace _enable;
    [Authored] private RectPlace _disable;

    protected override void SetActivity(bool isActive)
    {
        var rect = _rect ??= Rectangle;
        var place = isActive ? _enable : _disable;
        if (_type.HasFlag(RectSwitchType.AnchoredPosition)) rect.AnchoredPosition = place.AnchoredPosition;
        if (_type.HasFlag(RectSwitchType.SizeDelta)) rect.SizeDelta = place.SizeDelta;
        if (_type.HasFlag(RectSwitchType.AnchorMin)) rect.AnchorMin = place.AnchorMin;
        if (_type.HasFlag(RectSwitchType.AnchorMax)) rect.AnchorMax = place.AnchorMax;
        if (_type.HasFlag(RectSwitchType.Pivot)) rect.Pivot = place.Pivot;
    }
}
