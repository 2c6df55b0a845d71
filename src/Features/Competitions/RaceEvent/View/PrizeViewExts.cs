using Farmstead.Core;
using Farmstead.Rewards;
using Farmstead.Ui;

namespace Farmstead.Competitions;

/// <summary>Shows what the player has won in the race, and the button that takes it.</summary>
public sealed class CurrentPlayerRewardsViewExt : RegularViewExt
{
    [Authored] private Image _chest = null!;
    [Authored] private RewardSpawner _rewardsSpawner = null!;
    [Authored] private Button _collectButton = null!;

    public override void Show(RegularView view, RegularEntity entity)
    {
        if (entity.State is not ShowResultState result) return;
        _chest.Sprite = entity.Competition.Value!.Player.CurrentPlace.Value!.ViewInfo.MainRewardSprite;
        _rewardsSpawner.Spawn(result.Prize, view.VisualRoot);
        view.AtEnd(_rewardsSpawner.DeSpawn);
        view.Hear(_collectButton, () => result.Collect(view.VisualRoot.FindPlacement(), _chest.Transform.Position));
    }
}

/// <summary>Shows the rewards in the chest that the player has won.</summary>
public sealed class WonRewardsViewExt : RegularViewExt
{
    [Authored] private RewardSpawner _rewardsSpawner = null!;

    public override void Show(RegularView view, RegularEntity entity)
    {
        if (entity.Competition.Value?.Player.CurrentPlace.Value is not { } place) return;
        var prizes = LocalUtils.CreateLocalRewardsWith(place.Prizes);
        prizes.Initialize();
        _rewardsSpawner.Spawn(prizes, view.VisualRoot);
        view.AtEnd(() =>
        {
            _rewardsSpawner.DeSpawn();
            prizes.Dispose();
        });
        entity.HoldPrize(prizes, view);
    }
}

/// <summary>
/// Shows everything that can be won on the way to the end of the race event, or in one of its stages, each kind once. Coins are
/// left out: how many they are depends on the farm at the time.
/// </summary>
public sealed class StageRewardsViewExt : RegularViewExt
{
    [Authored] private RewardSpawner _rewardsSpawner = null!;

    /// <summary>
    /// The stage whose prizes are shown, counted from the present one; left out, those for the winner of all.
    /// </summary>
    [Authored] private int? _stageIndexOffset;

    public override void Show(RegularView view, RegularEntity entity)
    {
        var stages = entity.Config.StageInfos;
        var prizes = _stageIndexOffset is { } offset
            ? stages.GetElementSafeByIndex(Math.Max(entity.CurrentStage, 0) + offset, takeNearest: true).Competition
                .CreatePlaceInfos().Select(static place => place.Prizes).Distinct()
            : stages.Select(static stage => stage.Competition.CreatePlaceInfos()[0].Prizes);
        var kinds = prizes.SelectMany(static won => won)
            .Where(static prize => prize.Reward is not LevelCurrencyReward)
            .GroupBy(static prize => prize.Reward)
            .Select(static kind => new CommonRewardEntity(kind.Key, kind.Sum(static prize => prize.Value)));
        _rewardsSpawner.Spawn([.. kinds], view.VisualRoot);
        view.AtEnd(_rewardsSpawner.DeSpawn);
    }
}

/// <summary>Shows a row for each place of the current race, or for the first place of each stage, with what it wins.</summary>
public sealed class PrizeRowsViewExt : RegularViewExt
{
    [Authored] private PlaceRewardUiElement _prefab = null!;
    [Authored] private SceneObject _root = null!;

    /// <summary>Whether there is a row for each stage; if not, for each place of the current race.</summary>
    [Authored] private bool _isWholeEvent;

    /// <summary>What a stage is called, with {0} for its number.</summary>
    [Authored(Text = true)] private string _stageFormat = "race_stage_number";

    /// <summary>What the last stage is called.</summary>
    [Authored(Text = true)] private string _finalText = "race_final";

    /// <summary>The words for places that win the same; {0} is the first of them.</summary>
    [Authored(Text = true)] private string _sharedFormat = "race_shared_place";

    /// <summary>The lanes whose boats show which prize the player would win now; none where no race is seen.</summary>
    [Authored] private CompetitionLevel? _lake;

    public override void Show(RegularView view, RegularEntity entity)
    {
        var stages = entity.Config.StageInfos;
        if (_isWholeEvent)
            for (var i = 0; i < stages.Count; i++)
                Add(view, stages[i].Competition.CreatePlaceInfos()[0], stages[i].StageIcon,
                    i == stages.Count - 1 ? _finalText : _stageFormat, i + 1);
        else
            // Places with the same prize share one row, that of the first of them.
            foreach (var places in stages[Math.Max(entity.CurrentStage, 0)].Competition.CreatePlaceInfos()
                .Where(static place => place.ViewInfo.ShouldShowRewardInInfo && place.Prizes.Count > 0)
                .GroupBy(static place => place.Prizes))
                Mark(view, entity, places, Add(view, places.First(), places.First().ViewInfo.Sprite,
                    places.Count() > 1 ? _sharedFormat : places.First().ViewInfo.Name, places.First().Index + 1));
    }

    private void Mark(RegularView view, RegularEntity entity, IEnumerable<PlaceInfo> places, PlaceRewardUiElement row)
    {
        if (entity.Competition.Value is { HasWinner.Value: true, Player.CurrentPlace.Value: { } won }
            && places.Any(place => place.Index == won.Index))
            entity.HoldPrize(row.Prizes, view);
        if (_lake is not null)
            view.Follow(_lake.ShownPlace, shown => row.SwitchOwn(places.Any(place => place.Index == shown)));
    }

    private PlaceRewardUiElement Add(RegularView view, PlaceInfo place, Sprite icon, string name, int number)
    {
        var row = PoolUtils.GetFromPool(_prefab, _root);
        row.Object.MoveToFront();
        row.Initialize(place, icon, view.VisualRoot);
        row.NameText.SetText(name, number);
        view.AtEnd(() =>
        {
            row.Dispose();
            PoolUtils.ReturnObject(row);
        });
        return row;
    }
}

/// <summary>Shows what a place in a race wins.</summary>
public sealed class PlaceRewardUiElement : Component
{
    [Authored] private Image _icon = null!;
    [Authored] private Image _chest = null!;
    [Authored] private RewardSpawner _rewardsSpawner = null!;

    /// <summary>Tells the player's own place from the others.</summary>
    [Authored] private SwitchableUiElementBase? _ownSwitcher;

    [Authored] public TextUniversal NameText { get; private set; } = null!;

    public CommonRewardsList Prizes { get; private set; } = new();

    public void Initialize(PlaceInfo place, Sprite icon, ICanvasVisual visual)
    {
        (_icon.Sprite, _chest.Sprite) = (icon, place.ViewInfo.MainRewardSprite);
        Prizes = LocalUtils.CreateLocalRewardsWith(place.Prizes);
        Prizes.Initialize();
        _rewardsSpawner.Spawn(Prizes, visual);
    }

    public void SwitchOwn(bool isOwn) => _ownSwitcher?.SwitchActivity(isOwn);

    public void Dispose()
    {
        _rewardsSpawner.DeSpawn();
        Prizes.Dispose();
    }
}

/// <summary>
/// Shows the way through the stages. It moves on when the player has come to another stage, and then stands still.
/// </summary>
public sealed class StagesProgressViewExt : RegularViewExt
{
    [Authored] private StagesProgressUiElement _elementPrefab = null!;

    /// <summary>The object along whose width the markers of the stages stand.</summary>
    [Authored] private SceneObject _spawnRoot = null!;

    [Authored] private Image _fill = null!;

    /// <summary>Whether the current stage has been raced: it counts if the player has won it.</summary>
    [Authored] private bool _isRaced;

    /// <summary>Seconds in which the way to the next stage fills.</summary>
    [Authored] private float _fillDuration = 0.8f;

    private readonly List<StagesProgressUiElement> _elements = [];
    private (RegularEntity? Entity, int Stage) _lastAnimated;

    public override void Show(RegularView view, RegularEntity entity)
    {
        var count = entity.Config.StageInfos.Count;
        for (var i = 0; i < count; i++)
        {
            var element = PoolUtils.GetFromPool(_elementPrefab, _spawnRoot);
            element.Rectangle.AnchoredPosition = new Vector2(_spawnRoot.Rectangle!.Area.Width * i / Math.Max(count - 1, 1), 0);
            element.Initialize(i, i == count - 1);
            _elements.Add(element);
        }
        view.AtEnd(() => PoolUtils.ReturnAll(_elements, static element => element.Dispose()));
        // Whoever leads when time is up has not caught enough to go on.
        var isWon = _isRaced && entity.Competition.Value is { IsPlayerWinner: true, HasWinner.Value: true };
        MoveTo(view, (entity, Math.Max(entity.CurrentStage, 0) + (isWon ? 1 : 0)), 1f / Math.Max(count - 1, 1));
    }

    private void MoveTo(RegularView view, (RegularEntity Entity, int Index) stage, float stageLength)
    {
        var isNew = _lastAnimated != stage && stage.Index > 0;
        _lastAnimated = stage;
        var shown = isNew ? stage.Index - 1 : stage.Index;
        _fill.Amount = shown * stageLength;
        foreach (var element in _elements) element.SetCurrent(shown);
        if (!isNew) return;
        var move = Tween.To(() => _fill.Amount, value => _fill.Amount = value, stage.Index * stageLength, _fillDuration)
            .WithEase(Ease.OutQuad).OnComplete(() =>
            {
                foreach (var element in _elements) element.SetCurrent(stage.Index, isNews: true);
            });
        view.AtEnd(move.Kill);
    }
}

/// <summary>Shows a stage on the way to the last one.</summary>
public sealed class StagesProgressUiElement : Component
{
    [Authored] private Image _image = null!;
    [Authored] private Sprite _done = null!;
    [Authored] private Sprite _current = null!;
    [Authored] private Sprite _next = null!;
    [Authored] private TextUniversal _text = null!;

    /// <summary>The stage's text, with {0} for its number.</summary>
    [Authored(Text = true)] private string _textFormat = "race_stage_number";

    /// <summary>The text of the last stage.</summary>
    [Authored(Text = true)] private string _finalText = "race_final";

    /// <summary>Plays when the way has come to this stage.</summary>
    [Authored] private DynamicShowHideUiElementsSequence _currentAnimation = new();

    private int _index;

    public void Initialize(int index, bool isFinal)
    {
        _index = index;
        _text.SetText(isFinal ? _finalText : _textFormat, index + 1);
        _currentAnimation.ForceShow();
    }

    /// <param name="current">The stage of the race event that comes next, from 0.</param>
    /// <param name="isNews">Whether the player sees for the first time that the event has come there.</param>
    public void SetCurrent(int current, bool isNews = false)
    {
        _image.Sprite = _index < current ? _done : _index == current ? _current : _next;
        if (isNews && _index == current) _currentAnimation.Show();
    }

    public void Dispose() => _currentAnimation.Close();

    protected override void OnCreated() => _currentAnimation.Create();
}
