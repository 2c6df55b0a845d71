using Farmstead.Core;

namespace Farmstead.Ui;

// The switches below show and hide objects, or turn other parts of the interface on and off.

/// <summary>Shows some objects while it is on and others while it is off.</summary>
public sealed class SwitchableUiGoElement : SwitchableUiElementBase
{
    [Authored] private ObjectsSwitcher _gameObjectsSwitcher = new();

    public ObjectsSwitcher GameObjectsSwitcher
    {
        get => _gameObjectsSwitcher;
        set => _gameObjectsSwitcher = value;
    }

    protected override void SetActivity(bool isActive) => _gameObjectsSwitcher.SwitchActivity(isActive);
}

/// <summary>Switches several parts of the interface on and off together, as if they were one.</summary>
public sealed class SwitchableUiGroupElement : SwitchableUiElementBase
{
    [Authored] private List<SwitchableUiElementBase> _switchableUiElements = [];

    public List<SwitchableUiElementBase> SwitchableUiElements
    {
        get => _switchableUiElements;
        set => _switchableUiElements = value;
    }

    protected override void SetActivity(bool isActive)
    {
        foreach (var element in _switchableUiElements) element.SwitchActivity(isActive);
    }
}

/// <summary>Shows and hides objects on which several switches vote.</summary>
public sealed class SwitchableComplexUiElement : SwitchableUiElementBase
{
    /// <summary>Names this switch in the vote.</summary>
    [Authored] private string _key = "switch";

    [Authored] private List<ComplexTransform> _enabledObjects = [];
    [Authored] private List<ComplexTransform> _disabledObjects = [];

    public List<ComplexTransform> EnabledObjects
    {
        get => _enabledObjects;
        set => _enabledObjects = value;
    }

    public List<ComplexTransform> DisabledObjects
    {
        get => _disabledObjects;
        set => _disabledObjects = value;
    }

    protected override void SetActivity(bool isActive)
    {
        GuiUtils.Switch(_enabledObjects, isActive, _key);
        GuiUtils.Switch(_disabledObjects, !isActive, _key);
    }
}

/// <summary>Switches single components of objects on and off, and leaves the objects themselves alone.</summary>
public sealed class SwitchableUiBehaviourElement : SwitchableUiElementBase
{
    [Authored] private Component[] _behaviours = [];

    protected override void SetActivity(bool isActive)
    {
        foreach (var behaviour in _behaviours) behaviour.Enabled = isActive;
    }
}

/// <summary>Switches whether parts of the interface shrink and grow under the pointer.</summary>
public sealed class SwitchableUiDynamicScaleButtonElement : SwitchableUiElementBase
{
    [Authored] private DynamicScaleComponent[] _dynamicScaleComponents = [];

    protected override void SetActivity(bool isActive)
    {
        foreach (var component in _dynamicScaleComponents) component.Enabled = isActive;
    }
}

/// <summary>Switches whether things in the level can be tapped.</summary>
public sealed class ColliderSwitchableUiElement : SwitchableUiElementBase
{
    [Authored] private List<BoxCollider> _colliders = [];

    protected override void SetActivity(bool isActive)
    {
        foreach (var collider in _colliders) collider.Enabled = isActive;
    }
}

/// <summary>Lets an animator run while the switch is on, from its first state.</summary>
public sealed class SwitchableUiAnimator : SwitchableUiElementBase
{
    /// <summary>The animator that is switched; left out, the one on this same object.</summary>
    [Authored] private Animator? _animator;

    protected override void SetActivity(bool isActive)
    {
        if ((_animator ??= Get<Animator>()) is not { } animator) return;
        animator.Enabled = isActive;
        if (isActive) animator.Rebind();
    }
}

/// <summary>Sizes rectangles by their content again at each switch.</summary>
public sealed class RefreshContentSwitchableUiElement : SwitchableUiElementBase
{
    [Authored] private List<CustomResizableRect> _rects = [];

    protected override void SetActivity(bool isActive) => GuiUtils.ForceRefresh(_rects);
}

/// <summary>What becomes of a button while its switch is off.</summary>
public enum ButtonSwitchType
{
    None = 0,

    /// <summary>The button does not hear the pointer.</summary>
    Enabling = 1,

    /// <summary>The button takes presses but does nothing.</summary>
    Interactable = 2,

    /// <summary>The button is not there.</summary>
    Activity = 3,
}

/// <summary>While a switch is off, makes a button deaf to presses, or hides it.</summary>
public sealed class SwitchableUiButtonElement : SwitchableUiElementBase
{
    /// <summary>The button that is switched; left out, the one on this same object.</summary>
    [Authored] private Button? _button;

    [Authored] private ButtonSwitchType _switchType;

    protected override void SetActivity(bool isActive)
    {
        if ((_button ??= Get<Button>()) is not { } button) return;
        if (_switchType == ButtonSwitchType.Enabling) button.Enabled = isActive;
        if (_switchType == ButtonSwitchType.Interactable) button.Interactable = isActive;
        if (_switchType == ButtonSwitchType.Activity) button.Object.Active = isActive;
    }
}
