using Farmstead.Core;
using Farmstead.Ui;

namespace Farmstead.Economy;

/// <summary>What there is to see of a station while it stands there.</summary>
[Authored]
public sealed class StationLook
{
    [Authored] private StationTable _table = new();
    [Authored] private StationSign _sign = new();

    /// <summary>Further pictures of what the station makes.</summary>
    [Authored] private List<Picture> _sprites = [];

    /// <summary>On while only the plot is there.</summary>
    [Authored] private SwitchableUiElementBase? _foundationSwitcher;

    /// <summary>What clears away the scenery or adorns the stall, in the order in which the grades ask for it.</summary>
    [Authored] private List<DynamicUiElementsSequence> _cleanGarbageSequences = [];

    /// <summary>Swells when the station is tapped.</summary>
    [Authored] private Transform _root = null!;

    /// <summary>How far the station swells when it is tapped, its cooks' places as well.</summary>
    [Authored] private TweenInfo _clickTweenInfo = new() { Value = 1 };

    /// <summary>Tells that the next step can be paid.</summary>
    [Authored] private IndicatorComponent? _indicatorComponent;

    /// <summary>On while the player can pay the next step, also where nothing points.</summary>
    [Authored] private SwitchableUiElementBase? _payableSwitcher;

    /// <summary>Shows the discount on all stations.</summary>
    [Authored] private LevelProfitView? _priceSaleProfit;

    /// <summary>Shows the boost that makes all stations earn more.</summary>
    [Authored] private LevelProfitView? _profitIncomeProfit;

    private ClickTween? _clickTween;

    public TweenInfo ClickTweenInfo => _clickTweenInfo;

    /// <summary>The picture of the stall.</summary>
    public Picture? Stall => _table.TableSprite;

    /// <summary>How many clean-ups the grades can ask for.</summary>
    public int CleanUps => _cleanGarbageSequences.Count;

    public void Initialize(StationContainer station)
    {
        _clickTween = new ClickTween(_root, _clickTweenInfo);
        if (_table.ContentSprite is { } content) content.Sprite = station.StationConfig.MainSprite;
        foreach (var picture in _sprites) picture.Sprite = station.StationConfig.MainSprite;
        _sign.Fit(station.Transform);
        foreach (var sequence in _cleanGarbageSequences) sequence.Create();
        SwitchMark(false);
        _indicatorComponent?.Initialize();
        _profitIncomeProfit?.Initialize(station.ProfitIncomeMultiplier);
        _priceSaleProfit?.Initialize(station.ProfitPriceSale);
    }

    public void Dispose()
    {
        _profitIncomeProfit?.Dispose();
        _priceSaleProfit?.Dispose();
        _indicatorComponent?.Dispose();
        foreach (var sequence in _cleanGarbageSequences) sequence.Close();
        _clickTween?.Kill();
    }

    /// <summary>Answers a tap.</summary>
    public void Click() => _clickTween?.Play();

    public void ShowState(StationState state) => _foundationSwitcher?.SwitchActivity(state == StationState.Foundation);

    /// <summary>Writes what the next step is, and marks it if the player can pay it.</summary>
    public void ShowStep(StationContainer station)
    {
        _sign.Write(station.CurrentLevel.Value, station.BuildPrice, station.IsMax.Value);
        _indicatorComponent?.IsNotification.Value = station.CanPayNext;
        _payableSwitcher?.SwitchActivity(station.CanPayNext);
    }

    /// <summary>Points this station out among all that could be raised.</summary>
    public void SwitchMark(bool isMarked) => _indicatorComponent?.IsHeldBack = !isMarked;

    /// <summary>Restores the things that were cleared away or put up at the station before.</summary>
    public void Restore(int cleanUp) => _cleanGarbageSequences[cleanUp].AnimateShow(isForce: true);

    public void CleanUp(int cleanUp, Action? done) => _cleanGarbageSequences[cleanUp].AnimateShow(done);
}
