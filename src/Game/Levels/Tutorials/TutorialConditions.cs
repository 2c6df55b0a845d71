using Farmstead.Core;

namespace Farmstead.Levels;

/// <summary>Holds when the player has done a tutorial.</summary>
public sealed class CompleteTutorialCondition : OneCommonConditionBase, ICheckedAmongAll
{
    [Authored] public CommonTutorialConfig Config { get; private set; } = null!;

    public override IConditionController ConditionController => CommonTutorialManager.Instance.CompleteListener;

    protected override bool IsSuccessImpl => !CommonTutorialManager.Instance.GetTutorialAvailable(Config);

    public IEnumerable<string> FindMistakes(IReadOnlyList<ConfigAsset> all) => Config.FindNoTeacher(all);
}

/// <summary>A condition that holds when the player is in a tutorial, or has done it.</summary>
public sealed class TutorialActiveOrCompleteCondition : OneCommonConditionBase, ICheckedAmongAll
{
    [Authored] private CommonTutorialConfig _config = null!;

    public override IConditionController ConditionController => Listener;

    protected override bool IsSuccessImpl => Listener.IsSuccess;

    private TutorialActivateOrCompleteListener Listener => CommonTutorialManager.Instance.ActivateOrCompleteListener(_config);

    public IEnumerable<string> FindMistakes(IReadOnlyList<ConfigAsset> all) => _config.FindNoTeacher(all);
}

/// <summary>Holds when the time of a tutorial has come.</summary>
public sealed class TutorialExtActiveCondition : OneCommonConditionBase
{
    [Authored] public Type TutorialType { get; private set; } = typeof(TutorialExt);

    public override IConditionController ConditionController => CommonTutorialManager.Instance.ActivateListener;

    protected override bool IsSuccessImpl =>
        CommonTutorialManager.Instance.TryGetExt(TutorialType, out var ext) && ext.IsTutorialActivated;
}
