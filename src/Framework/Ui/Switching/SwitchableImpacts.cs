using Farmstead.Effects;

namespace Farmstead.Ui;

// The classes below let a button sound and feel different while it is switched off: like a refusal, say.

/// <summary>Gives a button another sound and vibration when it is switched on or off.</summary>
public sealed class SwitchableUiImpactButtonElement : SwitchableUiElementBase
{
    [Authored(Own = true)] private ImpactButton _impactButton = null!;
    [Authored] private GameImpactInfo _enableImpact = new();
    [Authored] private GameImpactInfo _disableImpact = new();

    protected override void SetActivity(bool isActive) => _impactButton.SetImpactInfo(isActive ? _enableImpact : _disableImpact);
}

/// <summary>Gives a button another sound and vibration, by settings that several buttons share.</summary>
public sealed class SwitchableUiImpactScriptableButtonElement : SwitchableUiElementBase
{
    [Authored(Own = true)] private ImpactScriptableButton _impactButton = null!;
    [Authored] private ScriptableImpactInfo? _enableImpact;
    [Authored] private ScriptableImpactInfo? _disableImpact;

    protected override void SetActivity(bool isActive) => _impactButton.SetImpactInfo(isActive ? _enableImpact : _disableImpact);
}
