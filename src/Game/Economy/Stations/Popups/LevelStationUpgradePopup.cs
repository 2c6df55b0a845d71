using System.Collections;
using Farmstead.Core;
using Farmstead.Effects;
using Farmstead.Levels;
using Farmstead.Ui;

namespace Farmstead.Economy;

/// <summary>A popup that shows how far a station is and sells its next level.</summary>
public sealed class LevelStationUpgradePopup : StationPopupBase, ISequentialExec
{
    /// <summary>The room between the notes about a new grade and the edge of the screen.</summary>
    private const float NotesMargin = 20;

    [Authored] private TextUniversal _stationName = null!;

    /// <summary>One piece of the goods.</summary>
    [Authored] private Image? _stationIcon;

    [Authored] private TextUniversal _levelText = null!;
    [Authored(Text = true)] private string _levelTextFormat = "{0}";

    /// <summary>What one piece brings.</summary>
    [Authored] private GrowingNumber _reward = null!;

    /// <summary>What the station brings after the next level.</summary>
    [Authored] private TextUniversal? _nextRewardText;

    /// <summary>The price before a discount.</summary>
    [Authored] private TextUniversal? _sourcePriceText;

    /// <summary>The object with the price before a discount, struck out.</summary>
    [Authored] private SceneObject? _sourcePrice;

    /// <summary>How long one piece takes.</summary>
    [Authored] private TextUniversal _durationText = null!;

    [Authored(Text = true)] private string _durationFormat = "{0}";

    [Authored] private StationGradesUiController _gradesUiController = new();

    /// <summary>
    /// Buys level after level while the player holds it, up to the next grade: what is left may serve other stations better.
    /// </summary>
    [Authored] private HoldButtonComponent? _holdButton;

    /// <summary>What comes at the end of the grade.</summary>
    [Authored] private StationRewardsUiController _rewards = new();

    /// <summary>The news of what a new grade has brought.</summary>
    [Authored] private StationProfitsUiController _profits = new();

    /// <summary>How many times as much one piece will bring with the next grade and all levels up to it.</summary>
    [Authored] private TextUniversal? _nextProfitText;

    [Authored(Text = true)] private string _nextProfitFormat = "x{0}";

    /// <summary>What all levels up to the next grade cost: stations can be weighed against each other by it.</summary>
    [Authored] private TextUniversal? _gradePriceText;

    /// <summary>The text of that price: {0} is the level on which the next grade begins, {1} the price.</summary>
    [Authored(Text = true)] private string _gradePriceFormat = "{0}";

    /// <summary>Fills up towards the next grade.</summary>
    [Authored] private FillingBar _progress = null!;

    /// <summary>How many levels of the grade are reached, and how many it has.</summary>
    [Authored] private TextUniversal? _progressText;

    /// <summary>The words on the button that say what it buys: the next level, or several.</summary>
    [Authored] private TextUniversal _stepText = null!;

    [Authored(Text = true)] private string _oneLevelText = "";

    /// <summary>The text of the button that raises a station by several levels at once: {0} is how many.</summary>
    [Authored(Text = true)] private string _levelsFormat = "+{0}";

    /// <summary>On when there is nothing more to buy.</summary>
    [Authored] private SwitchableUiElementBase? _maxSwitcher;

    /// <summary>Plays when the last level is bought.</summary>
    [Authored] private DynamicShowHideUiElementsSequence _maxDynamic = new();

    /// <summary>On while a boost makes all stations earn more.</summary>
    [Authored] private SwitchableUiElementBase? _incomeProfitSwitcher;

    /// <summary>On while what one piece brings is multiplied by boosts that end.</summary>
    [Authored] private SceneObject _boost = null!;

    /// <summary>By how much boosts that end multiply the income.</summary>
    [Authored] private TextUniversal _boostFactor = null!;

    /// <summary>On while a boost makes all stations faster.</summary>
    [Authored] private SwitchableUiElementBase? _produceProfitSwitcher;

    /// <summary>Plays with each new level.</summary>
    [Authored] private EffectSpawner? _upgradeEffect;

    /// <summary>Lets pieces of the goods leap up with each level.</summary>
    [Authored] private ParticleSystem _goods = null!;

    /// <summary>Parts of the popup that swell for a moment at each new level.</summary>
    [Authored] private List<Springy> _raised = [];

    [Authored] private LevelProfitView? _incomeMultProfitView;
    [Authored] private LevelProfitView? _priceSaleProfitView;

    /// <summary>The round light over the station.</summary>
    [Authored] private Rectangle? _spotlight;

    /// <summary>
    /// What a new grade has brought, over the station. At the edge of the screen the notes move inwards, and away from a panel
    /// that stands beside the station.
    /// </summary>
    [Authored] private Rectangle? _notes;

    /// <summary>How far a panel below the stall is from it: room for the ribbon.</summary>
    [Authored] private float _stallDistance;

    /// <summary>How far a panel above the stall is from it: room for the sign with the level.</summary>
    [Authored] private float _signDistance;

    /// <summary>What the panel leaves free at the lower edge of the screen: the main buttons.</summary>
    [Authored] private float _lowerBorder;

    /// <summary>What the station's popup leaves free at the upper edge: the purse, and room for the ribbon.</summary>
    [Authored] private float _upperBorder;

    private StationContainer Station => Info!.Station;

    /// <summary>
    /// Keeps the queue waiting until the player has seen what a new grade brings: what the game shows next may close this
    /// window.
    /// </summary>
    public IEnumerator ProcessRoutine()
    {
        while (_profits.IsTelling) yield return null;
    }

    public override void Create()
    {
        base.Create();
        _maxDynamic.Create();
    }

    /// <summary>Writes the price before the discount, where it reads differently from what the player pays.</summary>
    private void WriteSourcePrice()
    {
        var before = Station.SpendSettings.GetText(Station.SourcePrice.Value);
        var now = Station.SpendSettings.GetText(Station.Price.Value);
        _sourcePriceText?.SetText(before, false);
        _sourcePrice?.Active = before != now;
    }

    protected override void ApplyInfo()
    {
        base.ApplyInfo();
        _stationName.SetText(Station.StationConfig.Name, true);
        if (_stationIcon is not null) _stationIcon.Sprite = Station.StationConfig.OrderSprite;
        foreach (var pieces in ParticleContainer.Of(_goods).Particles) pieces.OwnArt = Station.StationConfig.OrderSprite;
        _reward.Put(Station.ResultReward.Value);
        this.Hear(Station.ResultReward, _reward.CountTo);
        this.Follow(Station.Worth.NextResultReward, reward => _nextRewardText?.SetText(StringUtils.BigNumberToString(reward), false));
        this.Follow(Station.SourcePrice, WriteSourcePrice);
        this.Hear(Station.Price, WriteSourcePrice);
        this.Follow(Station.Price, SetPrice);
        this.Hear(Station.Price, () => ShowLevel(Station.CurrentLevel.Value));
        this.Follow(
            Station.Duration, seconds => _durationText.SetText(_durationFormat, StringUtils.FloatingToString(seconds, 2)));
        this.Follow(Station.HasIncomeBonusActive, isActive => _incomeProfitSwitcher?.SwitchActivity(isActive));
        this.Follow(ProfitService.Instance.LastingMultiplier, ShowBoost);
        this.Hear(ProfitService.Instance.IncomeMultiplier, ShowBoost);
        this.Follow(Station.HasProduceBonusActive, isActive => _produceProfitSwitcher?.SwitchActivity(isActive));
        this.Follow(Station.IsMax, isMax => _maxSwitcher?.SwitchActivity(isMax));
        this.Hear(Station.IsMax, isMax =>
        {
            if (isMax) _maxDynamic.Show();
        });
        this.Follow(Station.CurrentLevel, ShowLevel);
        _progress.Put(Station.GradeProgress);
        this.Hear(Station.CurrentLevel, CelebrateLevel);
        this.Follow(Station.CurrentGrade, ShowGrade);
        this.Hear(Station.CurrentGrade, TellGrade);
        _incomeMultProfitView?.Initialize(Station.ProfitIncomeMultiplier);
        _priceSaleProfitView?.Initialize(Station.ProfitPriceSale);
    }

    protected override void DisposeInfo()
    {
        _incomeMultProfitView?.Dispose();
        _priceSaleProfitView?.Dispose();
        _rewards.StopFollowing();
        _profits.Clear();
        _maxDynamic.Close();
    }

    /// <summary>The rewards fade away with the window, so they are cleared only now.</summary>
    protected override void HideFinishImpl()
    {
        _rewards.Clear();
        _gradesUiController.Clear();
    }

    protected override void SpendButtonOnOnSuccess() =>
        Station.Upgrade(new StationUpgradeInfo(WithAnimation: true, _rewards.Positions));

    protected override void Place()
    {
        base.Place();
        if (Info is null || _spotlight is null) return;
        var place = ToRoot(new Vector3(Station.TapArea.Stall.Center, 0));
        _spotlight.AnchoredPosition = place;
        if (_notes is null) return;
        _notes.AnchoredPosition = place with { X = FindNotes(place.X) };
    }

    /// <param name="middle">Where the middle of the stall is seen.</param>
    private float FindNotes(float middle)
    {
        var half = _notes!.Size.X / 2;
        // Between the stall and a panel beside it there is only the panel's tip.
        if (Side > 0) return Math.Min(middle, ToRoot(new Vector3(Station.TapArea.Stall.Max, 0)).X - half);
        if (Side < 0) return Math.Max(middle, ToRoot(new Vector3(Station.TapArea.Stall.Min, 0)).X + half);
        var reach = half + NotesMargin;
        return Math.Clamp(middle, reach, Math.Max(reach, ScreenWidth - reach));
    }

    /// <summary>
    /// Finds a height for the panel below the stall, or above it where there is no room: one sees what one pays for. Where
    /// neither is enough the panel keeps to the screen and covers as little of the stall as it can.
    /// </summary>
    protected override float FindHeight()
    {
        var below = ToRoot(new Vector3(Station.TapArea.Stall.Min, 0)).Y - _stallDistance;
        var above = ToRoot(new Vector3(Station.TapArea.Stall.Max, 0)).Y + _signDistance + Size.Y;
        var (lowest, highest) = (_lowerBorder + Size.Y, ScreenHeight - _upperBorder);
        if (below >= lowest) return below;
        if (above <= highest) return above;
        return lowest - below < above - highest ? lowest : highest;
    }

    private void ShowBoost()
    {
        var factor = ProfitService.Instance.IncomeMultiplier.Value / ProfitService.Instance.LastingMultiplier.Value;
        _boost.Active = factor >= 1.05;
        _boostFactor.SetText("x{0}", StringUtils.FloatingToString((float)factor, IncomeBoosterController.BoosterTextAmount));
    }

    private void ShowGrade(StationGrade? grade)
    {
        _gradesUiController.Show(grade!);
        _rewards.Show(grade!, this);
    }

    private void TellGrade(StationGrade? grade)
    {
        _holdButton?.Release();
        _profits.Tell(grade!, _gradesUiController.GradeSprite);
        if (_profits.IsTelling) LocalGameManager.Instance.GameSequential.Add(this, 0);
    }

    private void CelebrateLevel()
    {
        if (Station.GradeProgress > 0) _progress.FillTo(Station.GradeProgress);
        else _progress.Complete();
        foreach (var part in _raised) part.Swell();
        _upgradeEffect?.Spawn();
        _goods.Play();
    }

    private void ShowLevel(int level)
    {
        _levelText.SetText(_levelTextFormat, level + 1);
        var range = Station.CurrentGrade.Value!.LevelRange;
        _progressText?.SetText($"{level + 1 - range.Min} / {range.Max - range.Min}");
        var next = range.Max - 1;
        _gradePriceText?.SetText(_gradePriceFormat, range.Max, Station.SpendSettings.GetText(Station.FindPriceUpTo(next)));
        var factor = Station.Worth.ResultRewardFor(next) / Station.ResultReward.Value;
        _nextProfitText?.SetText(_nextProfitFormat, StringUtils.FloatingToString((float)factor, 1));
        if (Station.Worth.NextLevel - level is > 1 and var step) _stepText.SetText(_levelsFormat, step);
        else _stepText.SetText(_oneLevelText, true);
    }
}
