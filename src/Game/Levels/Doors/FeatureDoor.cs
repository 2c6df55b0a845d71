using Farmstead.Core;

namespace Farmstead.Levels;

/// <summary>A feature that opens at a certain moment of the game and then stays open, wherever the player goes.</summary>
public sealed class FeatureDoor : ConfigAsset
{
    /// <summary>The conditions that must all hold at one moment for the feature to open.</summary>
    [Authored(Needed = true)] private List<CommonConditionBase> _conditions = [];

    /// <summary>
    /// Tells the player where that will be, with {0} for the number that the last condition waits for.
    /// </summary>
    [Authored(Text = true)] private string _where = "";

    /// <summary>Tells the player in a sentence what the feature is good for.</summary>
    [Authored(Text = true, Optional = true)] public string News { get; private set; } = "";

    /// <summary>Seconds that must pass after another feature has opened before this one opens.</summary>
    [Authored] public float Rest { get; private set; }

    public bool CanOpen => CommonConditionsUtils.IsConditionsSuccess(_conditions);

    /// <summary>Where the feature opens, in the player's language.</summary>
    public string Where => Texts.Format(_where, Number);

    /// <summary>The number that the feature waits for, such as that of a level; empty where the last condition has none.</summary>
    internal string Number
    {
        get
        {
            var last = _conditions[^1];
            while (last is GroupCondition group) last = group.Conditions[^1];
            return last.FailTextValue(ConditionFailInfo.Empty);
        }
    }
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

    public override string FailTextValue(in ConditionFailInfo info) => Door.Number;

    protected override bool IsSuccessImpl => FeatureDoorsManager.Instance.IsOpen(Door);
}
