using Farmstead.Effects;

namespace Farmstead.Ui;

// The elements below let a button answer differently while it is off: with a refusal, say.

/// <summary>Gives a button another sound and knock when it is switched.</summary>
public sealed class SwitchableUiImpactButtonElement : SwitchableUiElementBase
{
    [Authored(Own = true)] private ImpactButton _impactButton = null!;
    [Authored] private GameImpactInfo _enableImpact = new();
    [Authored] private GameImpactInfo _disableImpact = new();

    protected override void SetActivity(bool isActive) => _impactButton.SetImpactInfo(isActive ? _enableImpact : _disableImpact);
}

/// <summary>
/// A button that gives impacts as <see cref="SwitchableUiImpactButtonElement"/> does, with some that several buttons share.
/// </summary>
public sealed class SwitchableUiImpactScriptableButtonElement : SwitchableUiElementBase
{
    [Authored(Own = true)] private ImpactScriptableButton _impactButton = null!;
    [Authored] private ScriptableImpactInfo? _enableImpact;
    [Authored] private ScriptableImpactInfo? _disableImpact;

    protected override void SetActivity(bool isActive) => _impactButton.SetImpactInfo(isActive ? _enableImpact : _disableImpact);
}
