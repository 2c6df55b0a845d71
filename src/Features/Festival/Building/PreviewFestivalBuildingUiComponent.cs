using Farmstead.Ui;

namespace Farmstead.Festival;

/// <summary>Says at the site of a building what is still missing until it begins.</summary>
public sealed class PreviewFestivalBuildingUiComponent : Component
{
    [Authored] private FestivalBuildingConfig _festivalBuildingConfig = null!;
    [Authored] private CommonConditionManualComponent _commonCondition = null!;

    protected override void OnEnabled()
    {
        _commonCondition.Conditions = _festivalBuildingConfig.UnlockConditions;
        _commonCondition.Initialize();
    }

    protected override void OnDisabled() => _commonCondition.Dispose();
}
