using Farmstead.Core;

namespace Farmstead.Levels;

/// <summary>What a tutorial does when another one wants to be shown.</summary>
public enum CommonTutorialType
{
    /// <summary>The tutorial waits until the other tutorials have ended.</summary>
    Default = 0,

    /// <summary>The tutorial ends for good as soon as another one wants to begin.</summary>
    Skippable = 1,
}

/// <summary>A tutorial: when it begins, where it points at each step, and how that looks.</summary>
public sealed class CommonTutorialConfig : ConfigAsset, ISelfChecking
{
    /// <summary>Names the tutorial in what is saved.</summary>
    [Authored, Guid] public string Key { get; private set; } = "";

    [Authored] public CommonTutorialType Type { get; private set; }

    /// <summary>
    /// Whether the tutorial belongs to the first steps of all, which follow each other. All other lessons leave time to play in
    /// between.
    /// </summary>
    [Authored] public bool IsOpening { get; private set; }

    /// <summary>The template of what points at things in the tutorial: a hand, an arrow, some words.</summary>
    [Authored] public CommonTutorialUiElement Prefab { get; private set; } = null!;

    /// <summary>
    /// The tutorial's steps, in the order that its class gives them. Without any the tutorial is never shown.
    /// </summary>
    [Authored(Needed = true)] public List<CommonTutorialUiInfo> UiInfos { get; private set; } = [];

    /// <summary>The popup with the tutorial's hand and dark cover; left out, the usual one.</summary>
    [Authored, ResourceLink(typeof(CommonTutorialMaskPopup))] public ResourceAssetLink Popup { get; private set; } = new();

    /// <summary>When the tutorial is shown once its time has come; left out, at once.</summary>
    [Authored] public TutorialShowImpl? ShowImpl { get; private set; }

    /// <summary>
    /// The condition that the tutorial's class counts as begun, for widgets that follow the tutorial; left out, they need not
    /// wait for that.
    /// </summary>
    [Authored] public TutorialExtActiveCondition? MainActivateCondition { get; private set; }

    /// <summary>Conditions that must all hold for the tutorial to begin.</summary>
    [Authored] public List<CommonConditionBase> ActivateConditions { get; private set; } = [];

    /// <summary>While one of these conditions fails the tutorial is not seen, though it goes on.</summary>
    [Authored] public List<CommonConditionBase> ShowingConditions { get; private set; } = [];

    /// <summary>Further conditions for the widgets that follow the tutorial to be shown.</summary>
    [Authored] public List<CommonConditionBase> ActivateForUiConditions { get; private set; } = [];

    /// <summary>Conditions that, once they all hold, leave nothing for the tutorial to teach.</summary>
    [Authored] public List<CommonConditionBase> InitCompleteConditions { get; private set; } = [];

    /// <summary>
    /// The feature that the tutorial is about, which has to open first; none when the tutorial waits for no feature.
    /// </summary>
    public FeatureDoor? Door => ActivateConditions.OfType<DoorOpenCondition>().FirstOrDefault()?.Door;

    public bool CanInitComplete => InitCompleteConditions.Count > 0;

    /// <summary>The tutorial's step for the time in which it is at no other: the hand points nowhere.</summary>
    public CommonTutorialUiInfo EmptyInfo { get; } = CommonTutorialUiInfo.Empty;

    public IEnumerable<string> FindMistakes()
    {
        if (ActivateConditions.OfType<CompleteTutorialCondition>().Any(condition => condition.Config == this))
            yield return $"{Name} waits for itself: it would never come.";
    }
}
