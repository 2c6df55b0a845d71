using Farmstead.Economy;

namespace Farmstead.Levels;

/// <summary>What is filled into the placeholder in a goal's title.</summary>
public enum LevelQuestFormatType
{
    None = 0,

    /// <summary>The amount that is asked for.</summary>
    Target = 1,

    /// <summary>The thing that the goal is about.</summary>
    Impl = 2,
}

/// <summary>A kind of goal: what it asks for, how it looks, and how it helps. Levels say how much, and for what reward.</summary>
[Choice]
public sealed class LevelQuestConfig : ConfigAsset, ICheckedAmongAll
{
    [Authored(Text = true)] private string _name = "";

    /// <summary>The title. It may hold "{0}" for what the format type says.</summary>
    public new string Name => _name;

    /// <summary>The title while whoever was hired for the goal still waits in a box.</summary>
    [Authored(Text = true, Optional = true)] public string BoxName { get; private set; } = "";

    [Authored] public LevelQuestFormatType FormatType { get; private set; }

    /// <summary>The picture in the row of all goals.</summary>
    [Authored] public Sprite? MainSprite { get; private set; }

    /// <summary>The picture while the goal is the current one; left out, it is the same.</summary>
    [Authored] public Sprite? ProgressionSprite { get => field ?? MainSprite; private set; }

    /// <summary>The entry in the row of all goals.</summary>
    [Authored] public LevelQuestUiElement UiElementPrefab { get; private set; } = null!;

    /// <summary>Shows the goal while it is the current one; left out, nothing does.</summary>
    [Authored] public LevelQuestUiProgression? UiProgressionPrefab { get; private set; }

    /// <summary>With Progress the goal counts from the start of the level, with None only while it is the current one.</summary>
    [Authored] public LevelQuestState DefaultState { get; private set; } = LevelQuestState.Progress;

    [Authored] public QuestImpl Impl { get; private set; } = new DummyQuestImpl();

    /// <summary>How a press on it helps the player.</summary>
    [Authored] public QuestAction Action { get; private set; } = new DummyQuestAction();

    public IEnumerable<string> FindMistakes(IReadOnlyList<ConfigAsset> all)
    {
        if (FormatType == LevelQuestFormatType.None && Texts.Get(Name).Contains("{0}", StringComparison.Ordinal))
            yield return "The goal's title has a place for something, which only another \"formatType\" fills in.";
        if (Impl is StationQuestImpl { Station: { } station }
            && all.OfType<StationConfig>().FirstOrDefault(other => other != station && other.OrderSprite == MainSprite) is { } shown)
            yield return $"The goal shows what {shown.AssetPath} sells, but it is about {station.AssetPath}.";
    }
}
