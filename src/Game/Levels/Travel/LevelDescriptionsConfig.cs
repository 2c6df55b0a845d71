using Farmstead.Cafe;
using Farmstead.Core;

namespace Farmstead.Levels;

/// <summary>Tells the player what the next level brings that was not there before.</summary>
public sealed class LevelDescriptionsConfig : ConfigAsset
{
    /// <summary>
    /// The sequence of levels of which the completed ones are counted, to tell the player what the next level brings.
    /// </summary>
    [Authored] private CommonLocationsSettings _levelConfig = null!;

    /// <summary>Texts about what the next level may bring, of which the player reads the first one that fits.</summary>
    [Authored] private List<LevelDescriptionExt> _levelDescriptions = [];

    /// <summary>The key of the words about the next level; empty when nothing new comes.</summary>
    public string GetDescription() =>
        _levelDescriptions.Select(description => description.GetDescription(_levelConfig))
            .FirstOrDefault(static words => words.Length > 0)
            ?? "";
}

/// <summary>Tells the player ahead of time about something that opens with the next level.</summary>
public abstract class LevelDescriptionExt
{
    [Authored(Text = true)] private string _description = "";

    protected abstract IReadOnlyList<CommonConditionBase> Conditions { get; }

    public string GetDescription(CommonLocationsSettings settings) => OpensNext(settings) ? _description : "";

    /// <summary>Whether nothing but one completed level is missing for a feature to open.</summary>
    private bool OpensNext(CommonLocationsSettings settings) =>
        !CommonConditionsUtils.IsConditionsSuccess(Conditions, out var missing)
        && missing is CompletedLevelsCondition condition
        && settings.Provider.Save.CompletedLevelsCount.Value + 1 >= condition.MinValue;
}

/// <summary>Tells that an animal gets hungry for the first time in the next level.</summary>
public sealed class FeedableAnimalLevelDescriptionExt : LevelDescriptionExt
{
    [Authored] private FeedableAnimalConfig _config = null!;

    protected override IReadOnlyList<CommonConditionBase> Conditions => _config.CookConditions;
}
