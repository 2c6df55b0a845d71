using Farmstead.Core;

namespace Farmstead.Levels;

/// <summary>What a tutorial does when another one wants to be shown.</summary>
public enum CommonTutorialType
{
    /// <summary>The tutorial waits until the others have ended.</summary>
    Default = 0,

    /// <summary>The tutorial ends for good as soon as another one wants to begin.</summary>
    Skippable = 1,
}

/// <summary>A tutorial: when it begins, where it points at each step, and how that looks.</summary>
public sealed class CommonTutorialConfig : ConfigAsset, ISelfChecking
{
    /// <summary>The tutorial's name in saves.</summary>
    [Authored, Guid] public string Key { get; private set; } = "";

    [Authored] public CommonTutorialType Type { get; private set; }

    /// <summary>
    /// Whether the lesson belongs to the first steps of all, which follow each other. All others leave time to play in between.
    /// </summary>
    [Authored] public bool IsOpening { get; private set; }

    /// <summary>What points at things: a hand, some words.</summary>
    [Authored] public CommonTutorialUiElement Prefab { get; private set; } = null!;

    /// <summary>The tutorial's steps, in the order that its class gives them. Without any it is never shown.</summary>
    [Authored(Needed = true)] public List<CommonTutorialUiInfo> UiInfos { get; private set; } = [];

    /// <summary>Bears the hand and the dark cover; left out, the usual one.</summary>
    [Authored, ResourceLink(typeof(CommonTutorialMaskPopup))] public ResourceAssetLink Popup { get; private set; } = new();

    /// <summary>The moment at which the tutorial is shown once its time has come; left out, at once.</summary>
    [Authored] public TutorialShowImpl? ShowImpl { get; private set; }

    /// <summary>
    /// When the lesson's class counts as begun, for widgets that follow the tutorial; left out, they need not wait for that.
    /// </summary>
    [Authored] public TutorialExtActiveCondition? MainActivateCondition { get; private set; }

    /// <summary>The conditions that must all hold for the tutorial to begin.</summary>
    [Authored] public List<CommonConditionBase> ActivateConditions { get; private set; } = [];

    /// <summary>While one of these conditions fails the tutorial is not seen, though it goes on.</summary>
    [Authored] public List<CommonConditionBase> ShowingConditions { get; private set; } = [];

    /// <summary>Further conditions for the widgets that follow the tutorial.</summary>
    [Authored] public List<CommonConditionBase> ActivateForUiConditions { get; private set; } = [];

    /// <summary>The conditions that leave nothing to teach once they all hold.</summary>
    [Authored] public List<CommonConditionBase> InitCompleteConditions { get; private set; } = [];

    /// <summary>The feature that the lesson is about, which has to open first; none when it waits for no feature.</summary>
    public FeatureDoor? Door => ActivateConditions.OfType<DoorOpenCondition>().FirstOrDefault()?.Door;

    public bool CanInitComplete => InitCompleteConditions.Count > 0;

    /// <summary>The step while it is at no other: the hand points nowhere.</summary>
    public CommonTutorialUiInfo EmptyInfo { get; } = CommonTutorialUiInfo.Empty;

    public IEnumerable<string> FindMistakes()
    {
        if (ActivateConditions.OfType<CompleteTutorialCondition>().Any(condition => condition.Config == this))
            yield return $"{Name} waits for itself: it would never come.";
    }

    /// <summary>For what waits for the tutorial: finds out whether it is among those that come in levels.</summary>
    internal IEnumerable<string> FindNoTeacher(IReadOnlyList<ConfigAsset> all)
    {
        var taught = all.OfType<LocalMetaConfig>().Select(static meta => meta.LevelTutorials?.Exts).FirstOrDefault();
        if (taught?.Any(ext => ext.Tutorial == this) == false)
            yield return $"Nobody teaches {AssetPath}: what waits for it would never come.";
    }
}
