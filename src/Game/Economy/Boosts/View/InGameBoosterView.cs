using Farmstead.Core;
using Farmstead.Rewards;
using Farmstead.Ui;

namespace Farmstead.Economy;

/// <summary>The boost on the main screen: one button for each way to add time, of which the one that is open is seen.</summary>
public sealed class InGameBoosterView : Component, IScreenComponent
{
    /// <summary>The looks of the boost's button, one for each way to add time; a way without a look is not shown.</summary>
    [Authored] private List<InGameBoosterViewState> _states = [];

    /// <summary>The point from which money flies when the boost begins.</summary>
    [Authored] private SceneObject? _currencySpawnPoint;

    [Authored] private bool _hasPurchaseAnimation;

    /// <summary>Says by how much the boost multiplies income.</summary>
    [Authored] private TextUniversal _boostValueText = null!;

    /// <summary>The text of the boost's button: {0} is the factor.</summary>
    [Authored(Text = true)] private string _boostValueFormat = "x{0}";

    /// <summary>What the widget of a boost shows in addition, whichever way the player gets the boost.</summary>
    [Authored] private List<InGameBoosterViewExt> _exts = [];

    private ExtController<InGameBoosterViewExt> _extController = null!;

    public ICanvasVisual VisualRoot { get; set; } = null!;

    public InGameBoosterController InGameBooster { get; private set; } = null!;

    public ChangeableValueObject<InGameBoosterViewState> CurrentState { get; } = new();

    public ChangeableValue<bool> IsActive => InGameBooster.IsActive;

    public ChangeableValue<TimeSpan> TimeLeft => InGameBooster.TimeLeft;

    private static IncomeBoosterController Booster => ProfitService.Instance.IncomeBoosterController;

    public void Create()
    {
        InGameBooster = Booster.InGameBoosterController;
        _extController = ExtController.Of<InGameBoosterViewExt, InGameBoosterView>(this);
        _extController.AddExts(_exts);
        _extController.Create();
        foreach (var state in _states) state.Create(this);
        CurrentState.OnOldValueRemovedEvent += static old => old?.Dispose();
        CurrentState.OnValueChangedEvent += state => state?.Initialize(InGameBooster.CurrentEntity.Value!);
    }

    public void Show()
    {
        _extController.Initialize();
        InGameBooster.OnPurchased += PlayPurchase;
        this.AtEnd(() => InGameBooster.OnPurchased -= PlayPurchase);
        this.Follow(
            InGameBooster.CurrentEntity, entity => CurrentState.Value = _states.Find(state => state.EntityType == entity?.Type));
        this.Follow(InGameBooster.Multiplier, () => _boostValueText.SetText(_boostValueFormat, InGameBooster.BoostValueText));
    }

    public void Hide()
    {
        _extController.Dispose();
        CurrentState.Value = null;
    }

    /// <summary>Coins fly for the eye only: the boost itself gives no money.</summary>
    private void PlayPurchase()
    {
        if (_hasPurchaseAnimation && _currencySpawnPoint is { } point)
            Booster.DefaultReward?.TryPlayAnimation(
                RewardAnimationInfo.None, new CurrencyAnimationSpawnInfo(point.Transform.Position, null));
    }
}

/// <summary>Shows something more on the button of the income boost, whichever way to get the boost the button offers.</summary>
public abstract class InGameBoosterViewExt : OwnedPart<InGameBoosterView>
{
    public InGameBoosterView View => Owner;
}

/// <summary>Switches an element of the interface on while the income boost runs.</summary>
public sealed class ActivityBoosterViewExt : InGameBoosterViewExt
{
    [Authored] private SwitchableUiElementBase _activitySwitcher = null!;

    protected override void InitializeImpl() => this.Follow(View.IsActive, _activitySwitcher.SwitchActivity);
}

/// <summary>Counts the boost's time down.</summary>
public sealed class TimeLeftStateExt : InGameBoosterViewExt
{
    /// <summary>How the boost's time is written: here, or in a config that others share.</summary>
    [Authored] private TimeVisualizeInfo _timeVisualize = new();

    [Authored] private TimeVisualizeInfoConfig? _config;
    [Authored] private TextUniversal _timerText = null!;

    protected override void InitializeImpl() => this.Follow(View.TimeLeft, Write);

    private void Write(TimeSpan timeLeft) =>
        _timerText.SetTime(timeLeft, _config?.VisualizeInfo ?? _timeVisualize);
}
