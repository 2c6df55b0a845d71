using Farmstead.Configs;
using Farmstead.Core;
using Farmstead.Levels;
using Farmstead.Ui;

namespace Farmstead.Competitions;

/// <summary>The head of the race's windows: the event, its stage and its time.</summary>
public sealed class HeadViewExt : RegularViewExt
{
    [Authored] private TextUniversal? _nameText;
    [Authored] private TextUniversal? _stageText;

    /// <summary>The text of an event's stage: {0} is the stage, {1} how many there are and {2} the event's name.</summary>
    [Authored(Text = true)] private string _stageFormat = "race_stage";

    [Authored] private TextUniversal? _timerText;
    [Authored] private TimeVisualizeInfo _timerInfo = new();

    public override void Show(RegularView view, RegularEntity entity)
    {
        var config = entity.Config;
        _nameText?.SetText(config.EventName, true);
        _stageText?.SetText(_stageFormat, Math.Max(entity.CurrentStage, 0) + 1, config.StageInfos.Count, config.EventName);
        // A player who has not joined the race yet reads how long the stage will take.
        view.Follow(entity.StageTimer, left => ShowTime(left == TimeSpan.MaxValue ? config.FullDuration.Time : left));
    }

    private void ShowTime(TimeSpan left) => _timerText?.SetTime(left, _timerInfo);
}

/// <summary>Says how many stars win the race's stage, and how many the stalls here have still to win.</summary>
public sealed class StarsViewExt : RegularViewExt
{
    [Authored] private TextUniversal _text = null!;

    /// <summary>{0} is how many win the stage, {1} how many are left.</summary>
    [Authored(Text = true)] private string _format = "{0}/{1}";

    /// <summary>The same where fewer are left than win the stage.</summary>
    [Authored(Text = true)] private string _fewFormat = "{0}/{1}";

    /// <summary>The text where no star is left to win: {0} is how many win the stage.</summary>
    [Authored(Text = true)] private string _travelFormat = "{0}";

    public override void Show(RegularView view, RegularEntity entity)
    {
        var target = entity.Config.StageInfos[Math.Max(entity.CurrentStage, 0)].Competition.TargetValue;
        var stations = Level.Current?.StationsController.Stations ?? [];
        var left = stations.Sum(static station => station.StarsLeft);
        _text.SetText(left >= target ? _format : left > 0 ? _fewFormat : _travelFormat, target, left);
    }
}

/// <summary>Shows the sign of the race event's current stage.</summary>
public sealed class StageIconViewExt : RegularViewExt
{
    [Authored] private Image _image = null!;

    public override void Show(RegularView view, RegularEntity entity) =>
        _image.Sprite = entity.Config.StageInfos[Math.Max(entity.CurrentStage, 0)].StageIcon;
}

/// <summary>
/// Keeps the race event from ending while this window is open. It ends when the window has gone, unless the player has gone on.
/// </summary>
public sealed class LockResultViewExt : RegularViewExt
{
    public override void Show(RegularView view, RegularEntity entity)
    {
        entity.LockResult();
        ((PopupBase)view.VisualRoot).OnHide += entity.UnLockResult;
    }
}

/// <summary>Counts down to the next race event.</summary>
public sealed class WaitWelcomeTimerViewExt : RegularViewExt
{
    [Authored] private TextUniversal _timerText = null!;
    [Authored] private TimeVisualizeInfo _timerInfo = new();

    public override void Show(RegularView view, RegularEntity entity)
    {
        if (entity.State is WaitWelcomeState wait) view.Follow(wait.Timer, left => _timerText.SetTime(left, _timerInfo));
    }
}

/// <summary>The background of the race event's window: the lake or the podium.</summary>
public sealed class ApplyBackgroundViewExt : RegularViewExt
{
    [Authored] private Image _image = null!;
    [Authored] private Image _beside = null!;
    [Authored] private RaceScenery _shows;

    public override void Show(RegularView view, RegularEntity entity)
    {
        var config = entity.Config;
        (_image.Sprite, _beside.Sprite, _beside.OtherSprite) = _shows switch
        {
            RaceScenery.Podium => (config.Podium, config.PodiumBeside, config.PodiumBesideToo),
            RaceScenery.WidePodium => (config.PodiumWide, config.PodiumWideBeside, null),
            RaceScenery.WideLake => (config.SceneryWide, config.SceneryWideBeside, null),
            _ => (config.Scenery, config.SceneryBeside, config.SceneryBesideToo),
        };
    }
}

/// <summary>What can lie behind a window of a race event.</summary>
public enum RaceScenery
{
    /// <summary>The lake with lanes that lead up the screen.</summary>
    Lake,

    /// <summary>The lake with lanes from the left to the right.</summary>
    WideLake,

    /// <summary>The podium at the fair, above what there is to read.</summary>
    Podium,

    /// <summary>The podium beside what there is to read.</summary>
    WidePodium,
}

/// <summary>The button that opens another window about the race event.</summary>
public sealed class InfoButtonViewExt : RegularViewExt
{
    [Authored] private Button _button = null!;
    [Authored, ResourceLink(typeof(PopupBase))] private ResourceAssetLink _popup = new();

    public override void Show(RegularView view, RegularEntity entity) =>
        view.Hear(_button, () => ScreensManager.Instance.ShowPopup<PopupBase>(_popup));
}

/// <summary>
/// Shows the game's offers after the window of the race event, if there are any, since the player looks around.
/// </summary>
public sealed class ShowOfferPopupExt : RegularViewExt
{
    public override void Show(RegularView view, RegularEntity entity) => ((PopupBase)view.VisualRoot).OnHide += static () =>
        GameConfigsProvider.Instance.GetConfig<LocalMetaConfig>()?.ShowDefaultSequence();

    /// <summary>However often the window has changed its form, the offers come once.</summary>
    public override void ShowAgain(RegularView view, RegularEntity entity) { }
}

/// <summary>Says where the player stands in the race, and something about this place.</summary>
public sealed class PlaceViewExt : RegularViewExt
{
    [Authored] private Image? _medal;
    [Authored] private TextUniversal? _nameText;

    /// <summary>Says how the race went.</summary>
    [Authored] private TextUniversal? _resultText;

    /// <summary>Says whether the player goes on to the next stage.</summary>
    [Authored] private TextUniversal? _outcomeText;

    /// <summary>Says who has won the race, and by how much.</summary>
    [Authored] private TextUniversal? _scoreText;

    /// <summary>Shows one of the sentences of the player's place.</summary>
    [Authored] private TextUniversal? _words;

    /// <summary>The boats that show which place the player has; left out, the race is over.</summary>
    [Authored] private CompetitionLevel? _lake;

    /// <summary>The picture in place of the medal before the player's first fish in the race.</summary>
    [Authored] private Sprite? _emptyPicture;

    /// <summary>The words for a place without a sentence of its own.</summary>
    [Authored(Text = true, Optional = true)] private string _emptyWords = "";

    /// <summary>Words at the end of a race for a player who has caught nothing at all.</summary>
    [Authored(Text = true)] private string _emptyResult = "race_empty_result";

    /// <summary>Words for the end of a race in which nobody had enough in time.</summary>
    [Authored(Text = true)] private string _timeUpResult = "race_time_up";

    [Authored(Text = true)] private string _timeUpOutcome = "race_time_up_words";

    /// <summary>Words for a player whom somebody beats in the last stage, after which there is none to go on to.</summary>
    [Authored(Text = true)] private string _finalOutcome = "race_final_words";

    /// <summary>Says who has won a race: {0} is the name, {1} how much they have and {2} how much the player has.</summary>
    [Authored(Text = true)] private string _rivalScore = "race_rival_score";

    /// <summary>
    /// Says that the player has won a race: {0} is how much they have, {1} the name of the next one and {2} how much that one has.
    /// </summary>
    [Authored(Text = true)] private string _ownScore = "race_own_score";

    public override void Show(RegularView view, RegularEntity entity)
    {
        if (entity.Competition.Value is not { } race) return;
        var (own, rival) = (race.Player.ValueProgress, race.FirstRival);
        if (race.IsPlayerWinner) _scoreText?.SetText(_ownScore, own, rival.Name, rival.ValueProgress);
        else _scoreText?.SetText(_rivalScore, rival.Name, rival.ValueProgress, own);
        if (_lake is null) view.Follow(race.Player.CurrentPlace, place => Show(place!.ViewInfo, race, entity));
        // The words say what one sees: the boats may still have to get to where the catch has brought them.
        else view.Follow(_lake.ShownPlace, place =>
        {
            if (place < 0) ShowEmpty();
            else Show(race.Places.GetElementSafeByIndex(place, takeNearest: true).ViewInfo, race, entity);
        });
    }

    private void Show(PlaceViewInfo place, Competition race, RegularEntity entity)
    {
        var hasWinner = race.HasWinner.Value;
        var result = race.Player.ValueProgress > 0 ? place.Result : _emptyResult;
        var outcome = (race.IsPlayerWinner, entity.IsLastStage) switch
        {
            // Whoever wins an earlier stage goes on, unless time runs out before.
            (true, false) => _timeUpOutcome,
            (false, true) => _finalOutcome,
            _ => place.Outcome,
        };
        _medal?.Sprite = place.Sprite;
        _nameText?.SetText(place.Name, true);
        _resultText?.SetText(hasWinner ? result : _timeUpResult, true);
        _outcomeText?.SetText(hasWinner ? outcome : _timeUpOutcome, true);
        _words?.SetText(place.Texts.GetRandomElement() ?? "", true);
    }

    private void ShowEmpty()
    {
        _medal?.Sprite = _emptyPicture;
        _words?.SetText(_emptyWords, true);
    }
}
