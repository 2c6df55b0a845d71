using Farmstead.Core;

namespace Farmstead.Ui;

// The switches below show and hide objects, or turn other parts of the interface on and off.

/// <summary>A switch in the interface that shows some objects while it is on and others while it is off.</summary>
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
    /// <summary>The elements of the interface that this switch turns on or off together, in this order.</summary>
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

/// <summary>Shows and hides objects that several owners switch, by a vote of these owners.</summary>
public sealed class SwitchableComplexUiElement : SwitchableUiElementBase
{
    /// <summary>The name under which this switch votes on whether objects are shown that several switches share.</summary>
    [Authored] private string _key = "switch";

    /// <summary>The objects that are there while a switch of the interface is on.</summary>
    [Authored] private List<ComplexTransform> _enabledObjects = [];

    /// <summary>The objects that are there while a switch of the interface is off.</summary>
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
    /// <summary>The animator that the switch turns on and off; left out, the one on this same object.</summary>
    [Authored] private Animator? _animator;

    protected override void SetActivity(bool isActive)
    {
        if ((_animator ??= Get<Animator>()) is not { } animator) return;
        animator.Enabled = isActive;
        if (isActive) animator.Rebind();
    }
}

/// <summary>Sizes rectangles by their content again whenever a switch of the interface is turned on or off.</summary>
public sealed class RefreshContentSwitchableUiElement : SwitchableUiElementBase
{
    [Authored] private List<CustomResizableRect> _rects = [];

    protected override void SetActivity(bool isActive) => GuiUtils.ForceRefresh(_rects);
}

/// <summary>The properties of a button that an on-off switch of the interface can change.</summary>
public enum ButtonSwitchType
{
    None = 0,

    /// <summary>The button does not hear the pointer while the switch is off.</summary>
    Enabling = 1,

    /// <summary>The button takes presses but does nothing while the switch is off.</summary>
    Interactable = 2,

    /// <summary>The button disappears while the switch that it follows is off.</summary>
    Activity = 3,
}

/// <summary>While a switch is off, makes a button deaf to presses, or hides it.</summary>
public sealed class SwitchableUiButtonElement : SwitchableUiElementBase
{
    /// <summary>
    /// The button that the switch takes out of use; without one, it is the button on this component's own object.
    /// </summary>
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
