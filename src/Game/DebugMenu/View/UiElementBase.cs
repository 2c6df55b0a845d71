using Farmstead.Core;
using Farmstead.Ui;

namespace Farmstead.DebugMenu;

/// <summary>What a row of the debug menu looks like.</summary>
public abstract class UiElementBase : Component, IFollower
{
    [Authored] private TextUniversal _label = null!;

    public string Label
    {
        set => _label.SetText(value, true);
    }

    /// <summary>What was chosen or typed; nothing for rows that only do something.</summary>
    public virtual string Value { get; set; } = "";

    protected override void OnDestroyed() => this.StopFollowing();
}

/// <summary>Tells when the row's button is pressed or its switch is turned.</summary>
public abstract class UiElementWithButton : UiElementBase
{
    [Authored] private Button? _applyButton;

    public event Action? OnApplied;

    protected override void OnCreated() => this.Hear(_applyButton, Apply);

    protected void Apply() => OnApplied?.Invoke();
}

/// <summary>A button with its name, or only the name.</summary>
public sealed class ButtonUiElement : UiElementWithButton;

/// <summary>A field in which the player can type.</summary>
public sealed class FieldUiElement : UiElementWithButton
{
    [Authored] private InputField _text = null!;

    public override string Value
    {
        get => _text.Value;
        set => _text.Value = value;
    }
}

/// <summary>A row of the debug menu that offers a choice.</summary>
public sealed class EnumUiElement : UiElementWithButton
{
    [Authored] private Dropdown _dropdown = null!;

    public override string Value
    {
        get => _dropdown.ValueText;
        set { }
    }

    public void SetValues(IEnumerable<string> values) =>
        _dropdown.Add(values.Select(static value => new DropdownOption { Text = value }));
}

/// <summary>A switch, which is applied as soon as it is turned.</summary>
public sealed class ToggleUiElement : UiElementWithButton
{
    [Authored] private Toggle _toggle = null!;

    public bool ToggleValue => _toggle.IsOn;

    public override string Value
    {
        get => _toggle.IsOn.ToString();
        set
        {
            var isOn = bool.Parse(value);
            if (_toggle.IsOn == isOn) Apply();
            else _toggle.IsOn = isOn;
        }
    }

    protected override void OnCreated()
    {
        base.OnCreated();
        _toggle.Changed += _ => Apply();
    }
}
