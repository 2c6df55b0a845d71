using Farmstead.Core;
using Farmstead.Saving;

namespace Farmstead.Levels;

/// <summary>A condition that holds as soon as the level has a station that works.</summary>
public sealed class HasAnyStationCondition : OneCommonConditionBase
{
    public override IConditionController ConditionController => LevelsManager.Instance;

    protected override bool IsSuccessImpl => Level.Current?.HasAnyStation.Value ?? false;
}

/// <summary>A condition that holds when every station of the level is at its best.</summary>
public sealed class LevelCompleteCondition : OneCommonConditionBase
{
    public override IConditionController? ConditionController =>
        Level.Current?.CompleteListener;

    protected override bool IsSuccessImpl => Level.Current?.CanChangeLocation.Value ?? false;
}

/// <summary>A condition that holds while the level that is played belongs to a certain series of levels.</summary>
public sealed class LevelsProviderCondition : OneCommonConditionBase
{
    [Authored] private CommonLocationsSettings? _locationsSettings;

    public override IConditionController ConditionController => LevelsManager.Instance.ProviderListener;

    protected override bool IsSuccessImpl => LevelsManager.Instance.Provider.Config == _locationsSettings;
}

/// <summary>Holds once the upper part of the main screen may be seen: from the first served guest on.</summary>
public sealed class TopEnabledCondition : OneCommonConditionBase
{
    public override IConditionController? ConditionController => Save;

    // There is no save after the player has deleted the farm, which stays in view until the game ends.
    protected override bool IsSuccessImpl => Save?.CanShowTopUi.Value ?? true;

    private static LevelExtensionSaveData? Save => StovanicSave.Instance.GetData<LevelExtensionSaveData>();
}
