using Farmstead.Ui;

namespace Farmstead.Levels;

/// <summary>Switches objects by what kind of level is played.</summary>
public sealed class CommonLevelInfoUiController : Component, IScreenComponent
{
    [Authored] private List<LevelInfoUiInfoBase> _infos = [];

    public ICanvasVisual VisualRoot { get; set; } = null!;

    public void Show()
    {
        foreach (var info in _infos) info.Refresh();
    }
}

/// <summary>An entry in a list that switches one object of the screen on in some levels.</summary>
public abstract class LevelInfoUiInfoBase
{
    /// <summary>Whether the object on the screen is on in all other levels, instead of in those that the entry names.</summary>
    [Authored] public bool IsInvert { get; private set; }

    [Authored] public SwitchableUiElementBase SwitchableUiElement { get; private set; } = null!;

    protected static CommonLevel? Level => LevelsManager.Instance.Provider.CurrentLevel;

    protected abstract bool IsMatch { get; }

    public void Refresh() => SwitchableUiElement.SwitchActivity(IsMatch != IsInvert);
}

public sealed class LevelGameModeUiInfo : LevelInfoUiInfoBase
{
    [Authored] public string GameMode { get; private set; } = "";

    protected override bool IsMatch => Level?.LevelGameMode == GameMode;
}

public sealed class LevelTutorialInfoUiInfo : LevelInfoUiInfoBase
{
    /// <summary>The object is on in levels with this kind of tutorial: None, Default, EightInput or TapInput.</summary>
    [Authored(Words = typeof(LevelTutorialTypes))] public string TutorialType { get; private set; } = LevelTutorialTypes.None;

    protected override bool IsMatch => Level?.TutorialType == TutorialType;
}

public sealed class LevelTypeUiInfo : LevelInfoUiInfoBase
{
    /// <summary>The type of the levels in which the object is on: Normal, Bonus or Boss.</summary>
    [Authored(Words = typeof(LevelTypes))] public string LevelType { get; private set; } = LevelTypes.Normal;

    protected override bool IsMatch => LevelsManager.Instance.Provider.CurrentLevelInfo?.Type == LevelType;
}

/// <summary>
/// Holds the parts of a screen that teach the player. Which of them is shown depends on the level's kind of tutorial.
/// </summary>
public class CommonTutorualUiComponentBase : Component, IScreenComponent
{
    [Authored] private List<LevelTutorialInfo> _levelTutorialInfos = [];

    public ICanvasVisual VisualRoot { get; set; } = null!;

    protected IReadOnlyList<LevelTutorialInfo> Infos => _levelTutorialInfos;

    public virtual void Show() { }

    public virtual void Hide() { }

    [Authored]
    public sealed class LevelTutorialInfo
    {
        /// <summary>The tutorial of the level: None, Default, EightInput or TapInput.</summary>
        public string Type { get; set; } = LevelTutorialTypes.Default;

        public SceneObject Tutorial { get; set; } = null!;
    }
}

/// <summary>Shows the tutorial widgets that belong to the current level.</summary>
public sealed class CommonLevelTutorualUiComponent : CommonTutorualUiComponentBase
{
    public override void Show()
    {
        foreach (var info in Infos)
            info.Tutorial.Active = info.Type == LevelsManager.Instance.Provider.CurrentLevel?.TutorialType;
    }
}
