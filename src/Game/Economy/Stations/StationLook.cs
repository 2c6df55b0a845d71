using Farmstead.Core;
using Farmstead.Ui;

namespace Farmstead.Economy;

/// <summary>How a station looks in its level: its table, its sign and everything else that is seen of it.</summary>
[Authored]
public sealed class StationLook
{
    [Authored] private StationTable _table = new();
    [Authored] private StationSign _sign = new();

    /// <summary>Further pictures of what the station makes.</summary>
    [Authored] private List<Picture> _sprites = [];

    /// <summary>What is seen while only the station's plot is there.</summary>
    [Authored] private SwitchableUiElementBase? _foundationSwitcher;

    /// <summary>On while something else stands on the plot, which promises the stall without telling its price.</summary>
    [Authored] private SwitchableUiElementBase? _promiseSwitcher;

    /// <summary>Shows what promises the stall.</summary>
    [Authored] private Picture? _promise;

    /// <summary>The plot springs up when its turn has come.</summary>
    [Authored] private DynamicUiElementsSequence? _plotSequence;

    /// <summary>Animations that clear away the scenery or adorn the stall, in the order in which grades ask for them.</summary>
    [Authored] private List<DynamicUiElementsSequence> _cleanGarbageSequences = [];

    /// <summary>What swells at a tap on the stall.</summary>
    [Authored] private Transform _root = null!;

    /// <summary>How far the stall swells at a tap, the cooks' places as well.</summary>
    [Authored] public TweenInfo ClickTweenInfo { get; private set; } = new() { Value = 1 };

    /// <summary>Tells that the next step can be paid.</summary>
    [Authored] private IndicatorComponent? _indicatorComponent;

    /// <summary>On while the player can pay the next step, also where no arrow points to it.</summary>
    [Authored] private SwitchableUiElementBase? _payableSwitcher;

    /// <summary>The discount on all stations.</summary>
    [Authored] private LevelProfitView? _priceSaleProfit;

    /// <summary>The boost that makes all stations earn more.</summary>
    [Authored] private LevelProfitView? _profitIncomeProfit;

    private ClickTween? _clickTween;
    private bool _isPromise;

    public Picture? Stall => _table.TableSprite;

    /// <summary>The whole stall as it looks in this level, for windows that speak of it.</summary>
    public Sprite? StallSprite => Stall?.Sprite ?? _table.ContentSprite?.Sprite;

    /// <summary>Lies above it, with its level or price; none where only a promise of the stall stands.</summary>
    public StationPlate? Plate => _isPromise ? null : _sign.Plate;

    /// <summary>Grows under the resting mouse: the plate, or what promises the stall.</summary>
    public Transform? Answering => _isPromise ? _promise?.Transform : _sign.Plate?.Transform;

    /// <summary>How many animations that clear away the scenery grades can ask for.</summary>
    public int CleanUps => _cleanGarbageSequences.Count;

    public void Initialize(StationContainer station)
    {
        _clickTween = new ClickTween(_root, ClickTweenInfo);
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

    /// <summary>Swells as an answer to a tap.</summary>
    public void Click() => _clickTween?.Play();

    public void ShowState(StationState state)
    {
        EndPromise();
        _foundationSwitcher?.SwitchActivity(state == StationState.Foundation);
    }

    /// <summary>Puts something on the plot that promises the stall, in place of its frame and price.</summary>
    public void ShowPromise(Sprite promise)
    {
        if (_promiseSwitcher is null) return;
        _isPromise = true;
        _promise?.Sprite = promise;
        _promiseSwitcher.SwitchActivity(true);
    }

    /// <summary>The plot shows its price from now on, if it has only promised its stall so far.</summary>
    public void RevealPlot()
    {
        if (!_isPromise) return;
        EndPromise();
        _plotSequence?.AnimateShow();
    }

    /// <summary>Writes what the next step is, and marks the station if the player can pay it.</summary>
    public void ShowStep(StationContainer station)
    {
        if (station.CanPayNext) RevealPlot();
        _sign.Write(station.CurrentLevel.Value, station.BuildPrice, station.IsMax.Value);
        _indicatorComponent?.IsNotification.Value = station.CanPayNext;
        _payableSwitcher?.SwitchActivity(station.CanPayNext);
    }

    /// <summary>The mark points this station out among all that the player could raise by a level.</summary>
    public void SwitchMark(bool isMarked) => _indicatorComponent?.IsHeldBack = !isMarked;

    /// <summary>Brings back what was cleared away or put up before.</summary>
    public void Restore(int cleanUp) => _cleanGarbageSequences[cleanUp].AnimateShow(isForce: true);

    public void CleanUp(int cleanUp, Action? done) => _cleanGarbageSequences[cleanUp].AnimateShow(done);

    private void EndPromise()
    {
        if (!_isPromise) return;
        _isPromise = false;
        _promiseSwitcher?.SwitchActivity(false);
    }
}
