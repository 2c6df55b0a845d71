using Farmstead.Core;

namespace Farmstead.Levels;

/// <summary>A feature that opens at a certain moment of the game and then stays open, wherever the player goes.</summary>
public sealed class FeatureDoor : ConfigAsset
{
    /// <summary>They must all hold at one moment.</summary>
    [Authored(Needed = true)] private List<CommonConditionBase> _conditions = [];

    /// <summary>Tells the player where that will be.</summary>
    [Authored(Text = true)] public string Where { get; private set; } = "";

    /// <summary>Tells the player in a sentence what the feature is good for.</summary>
    [Authored(Text = true, Optional = true)] public string News { get; private set; } = "";

    /// <summary>Seconds that must pass after another feature has opened before this one opens.</summary>
    [Authored] public float Rest { get; private set; }

    public bool CanOpen => CommonConditionsUtils.IsConditionsSuccess(_conditions);
}

/// <summary>The list of all features that open one after another.</summary>
public sealed class FeatureDoorsConfig : ConfigAsset
{
    /// <summary>
    /// All features that open in the course of the game, in the order in which players come to them: of those that are closed,
    /// only the first is announced.
    /// </summary>
    [Authored(Whole = true)] private List<FeatureDoor> _doors = [];

    public IReadOnlyList<FeatureDoor> Doors => _doors;
}

/// <summary>A condition that holds once a feature has opened.</summary>
public sealed class DoorOpenCondition : OneCommonConditionBase
{
    [Authored] public FeatureDoor Door { get; private set; } = null!;

    public override IConditionController ConditionController => FeatureDoorsManager.Instance;

    protected override bool IsSuccessImpl => FeatureDoorsManager.Instance.IsOpen(Door);
}
