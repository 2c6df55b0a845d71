using Farmstead.Core;
using Farmstead.Economy;
using Farmstead.Ui;

namespace Farmstead.Levels;

/// <summary>Something that a level presents when the player comes to it.</summary>
public class LevelWelcomeLevelInfo
{
    /// <summary>Shows what a level presents when the player comes to it.</summary>
    [Authored] public LevelWelcomeUiController UiController { get; private set; } = null!;
}

/// <summary>Presents the stations that the player can build.</summary>
public sealed class LevelWelcomeStationsInfo : LevelWelcomeLevelInfo
{
    /// <summary>Left out, these are all that the level has, the cheapest first.</summary>
    [Authored] public List<StationConfig> Stations { get; private set; } = [];
}

/// <summary>Presents the place with a picture.</summary>
public sealed class LevelWelcomePlaceInfo : LevelWelcomeLevelInfo
{
    [Authored] public Sprite Picture { get; private set; } = null!;
}

/// <summary>Asks the level's next question, whose answers are upgrades.</summary>
public sealed class LevelWelcomeQuestionInfo : LevelWelcomeLevelInfo
{
    [Authored] public Sprite Picture { get; private set; } = null!;
}

/// <summary>Shows one thing that a new level presents when it greets the player.</summary>
public class LevelWelcomeUiController : Component
{
    [Authored] private ScreenComponentCaller _componentCaller = new();

    public virtual void Initialize(LevelWelcomeLevelInfo info, WelcomePopupController controller)
    {
        _componentCaller.Root ??= Object;
        _componentCaller.Show(controller.PopupBase);
    }

    public virtual void Dispose() => _componentCaller.Hide();
}

/// <summary>Shows the picture of a place.</summary>
public sealed class LevelWelcomePlaceUiController : LevelWelcomeUiController
{
    [Authored] private Image _picture = null!;

    public override void Initialize(LevelWelcomeLevelInfo info, WelcomePopupController controller)
    {
        base.Initialize(info, controller);
        if (info is LevelWelcomePlaceInfo place) _picture.Sprite = place.Picture;
    }
}

/// <summary>Shows the question of a place with a picture.</summary>
public sealed class LevelWelcomeQuestionUiController : LevelWelcomeUiController
{
    [Authored] private Image _picture = null!;
    [Authored] private TextUniversal _words = null!;

    public override void Initialize(LevelWelcomeLevelInfo info, WelcomePopupController controller)
    {
        base.Initialize(info, controller);
        Object.Active = Show(controller.PopupBase.ShowInfo!.Level);
    }

    /// <returns>Whether the level still asks something.</returns>
    public bool Show(Level level)
    {
        var card = level.Setup.WelcomeInfos.OfType<LevelWelcomeQuestionInfo>().FirstOrDefault();
        if (card is null || level.BoostersController.NextQuestion is not { } question) return false;
        _picture.Sprite = card.Picture;
        _words.SetText(question.Text, true);
        return true;
    }
}

/// <summary>Shows a card for each station.</summary>
public sealed class LevelWelcomeStationsUiController : LevelWelcomeUiController
{
    [Authored] private Rectangle _elementsRoot = null!;
    [Authored] private LevelWelcomeStationsUiElement _elementPrefab = null!;

    private readonly List<LevelWelcomeStationsUiElement> _elements = [];

    public override void Initialize(LevelWelcomeLevelInfo info, WelcomePopupController controller)
    {
        base.Initialize(info, controller);
        if (info is not LevelWelcomeStationsInfo { Stations: var named }) return;
        var all = controller.PopupBase.ShowInfo!.Level.StationsController.Stations
            .OrderBy(static station => station.BuildPrice).Select(static station => station.StationConfig);
        foreach (var station in named.Count > 0 ? named : all)
        {
            var element = PoolUtils.GetFromPool(_elementPrefab, _elementsRoot.Object);
            element.Setup(station);
            _elements.Add(element);
        }
    }

    public override void Dispose()
    {
        base.Dispose();
        PoolUtils.ReturnAll(_elements);
    }
}

/// <summary>The card of a station in the level's greeting.</summary>
public sealed class LevelWelcomeStationsUiElement : Component
{
    [Authored] private Image _image = null!;
    [Authored] private TextUniversal? _name;

    public void Setup(StationConfig station)
    {
        (this.Get<Image>()!.Sprite, _image.Sprite) = (station.CardSprite, station.MainSprite);
        _name?.SetText(station.Name, true);
    }
}
