using Farmstead.Effects;

namespace Farmstead.Ui;

/// <summary>A button that makes a sound and lets the device vibrate.</summary>
public sealed class ImpactButton : ButtonBase
{
    [Authored] private GameImpactInfo _impact = new();

    public void SetImpactInfo(GameImpactInfo impact) => _impact = impact;

    protected override void Click() => _impact.Impact();
}

/// <summary>A button whose sound and vibration are settings that several buttons share.</summary>
public sealed class ImpactScriptableButton : ButtonBase
{
    [Authored] private ScriptableImpactInfo? _impact;

    public void SetImpactInfo(ScriptableImpactInfo? impact) => _impact = impact;

    protected override void Click() => _impact?.Impact();
}
