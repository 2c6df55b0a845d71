using Farmstead.Effects;

namespace Farmstead.Ui;

/// <summary>A button that is heard and felt.</summary>
public sealed class ImpactButton : ButtonBase
{
    [Authored] private GameImpactInfo _impact = new();

    public void SetImpactInfo(GameImpactInfo impact) => _impact = impact;

    protected override void Click()
    {
        base.Click();
        _impact.Impact();
    }
}

/// <summary>A button that is heard and felt like others that share its impact.</summary>
public sealed class ImpactScriptableButton : ButtonBase
{
    [Authored] private ScriptableImpactInfo? _impact;

    public void SetImpactInfo(ScriptableImpactInfo? impact) => _impact = impact;

    protected override void Click()
    {
        base.Click();
        _impact?.Impact();
    }
}
