using Farmstead.Levels;
using Farmstead.Tasks;
using Farmstead.Ui;

namespace Farmstead.Festival;

/// <summary>
/// Says at the site of a festival building what is still missing until it begins, and to whoever taps the site what it is good
/// for. A press beside everything in the level lets these words go.
/// </summary>
public sealed class PreviewFestivalBuildingUiComponent : Component
{
    [Authored] private FestivalBuildingConfig _festivalBuildingConfig = null!;
    [Authored] private CommonConditionManualComponent _commonCondition = null!;

    /// <summary>The building site, which can be tapped.</summary>
    [Authored] private CommonClickableGameElement _site = null!;

    [Authored(Text = true)] private string _hint = "";

    protected override void OnCreated()
    {
        _site.OnComplete += () => TaskInfoPopup.Tell(_hint);
        Object.GetAbove<CommonClickableGameElementsController>()?.OnMissClickEvent += () => TaskInfoPopup.FallSilent(_hint);
    }

    protected override void OnEnabled()
    {
        _commonCondition.Conditions = _festivalBuildingConfig.UnlockConditions;
        _commonCondition.Initialize();
    }

    protected override void OnDisabled() => _commonCondition.Dispose();
}
