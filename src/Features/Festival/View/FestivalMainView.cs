using Farmstead.Core;
using Farmstead.Levels;
using Farmstead.Rewards;
using Farmstead.Ui;

namespace Farmstead.Festival;

/// <summary>
/// Shows the festivals of the village in some place of the interface: which of them, and what else, is up to the view's
/// extensions.
/// </summary>
public sealed class FestivalMainView : BoundView<FestivalMainView, FestivalManager, FestivalMainViewExt>;

public abstract class FestivalMainViewExt : OwnedPart<FestivalMainView>
{
    public FestivalMainView View => Owner;

    protected FestivalManager Manager => View.Entity;
}

/// <summary>Shows the festival tickets that the player can get again and again.</summary>
public sealed class CyclesRewardsMainViewExt : FestivalMainViewExt
{
    [Authored] private List<CycleRewardConfig> _cycleRewards = [];
    [Authored] private Rectangle _cycleRewardsRoot = null!;

    private readonly List<CycleRewardView> _cycleViews = [];

    public IReadOnlyList<CycleRewardView> CycleViews => _cycleViews;

    protected override void InitializeImpl()
    {
        foreach (var config in _cycleRewards) Add(Manager.GetCycleReward(config));
    }

    protected override void DisposeImpl() => PoolUtils.ReturnAll(_cycleViews, static view => view.Hide());

    private void Add(CycleRewardEntity cycle)
    {
        if (cycle.SpawnView(ViewTag.Default, _cycleRewardsRoot.Object, View.CanvasVisual) is not { } view) return;
        view.Object.MoveToFront();
        _cycleViews.Add(view);
    }
}

/// <summary>Shows a mark on the view of the festivals while a festival or tickets for one can be had.</summary>
public sealed class NotificationMainViewExt : FestivalMainViewExt
{
    [Authored] private IndicatorComponent _indicator = null!;

    protected override void InitializeImpl() => this.Follow(Manager.IsNotification, _indicator.SetNotification);
}

/// <summary>Opens the window in which festivals are started.</summary>
public sealed class OpenMainPopupViewExt : FestivalMainViewExt
{
    [Authored] public Button OpenPopupButton { get; private set; } = null!;

    protected override void InitializeImpl() => this.Hear(OpenPopupButton, Manager.ShowPopup);
}

/// <summary>Shows the festivals' view when festivals begin or end, and in their last minute.</summary>
public sealed class NewsMainViewExt : FestivalMainViewExt
{
    [Authored] private NewsPlate _plate = null!;

    /// <summary>The time before the festival's end at which the warning begins.</summary>
    [Authored] private TimeInfo _timeToLast;

    /// <summary>
    /// Shows the plate of the festivals for a while. While none runs there is nothing on it, and other news need not wait.
    /// </summary>
    public void Tell()
    {
        if (Manager.Entities.Any(static entity => entity.ActivateExt.IsActive.Value)) _plate.Tell();
        else _plate.End();
    }

    protected override void InitializeImpl()
    {
        foreach (var entity in Manager.Entities)
        {
            this.Follow(entity.ActivateExt.IsActive, Tell);
            this.Hear(entity.ActivateExt.ActivityTimer, left =>
            {
                if (entity.ActivateExt.IsActive.Value && left <= _timeToLast.Time) Tell();
            });
        }
    }
}

/// <summary>Writes how long any festival still runs, in another colour towards the end.</summary>
public sealed class TimeLeftMainViewExt : FestivalMainViewExt
{
    /// <summary>The plate with the time that is left, while festivals run.</summary>
    [Authored] private SceneObject _plate = null!;

    [Authored] private TextUniversal _timer = null!;
    [Authored] private TimeVisualizeInfo _timerVisualize = new();

    /// <summary>The time before the end from which on the clock of the festivals warns.</summary>
    [Authored] private TimeInfo _timeToLast;

    [Authored] private Color _color = Color.White;
    [Authored] private Color _lastColor = Color.White;

    protected override void InitializeImpl()
    {
        this.Follow(Manager.ActiveCount, count => _plate.Active = count > 0);
        foreach (var entity in Manager.Entities) this.Hear(entity.ActivateExt.ActivityTimer, Refresh);
        Refresh();
    }

    private void Refresh()
    {
        var left = Manager.Entities.Max(static entity => entity.ActivateExt.ActivityTimer.Value);
        _timer.SetTime(left, _timerVisualize);
        _timer.Color = left <= _timeToLast.Time ? _lastColor : _color;
    }
}

/// <summary>Says, where festivals are started, what becomes of their time when the player leaves.</summary>
public sealed class TimeRuleMainViewExt : FestivalMainViewExt
{
    [Authored] private TextUniversal _text = null!;

    /// <summary>The words about all festivals but the very first one, which go on by the clock.</summary>
    [Authored(Text = true)] private string _usual = "";

    /// <summary>The words about the very first festival, which waits for the player.</summary>
    [Authored(Text = true)] private string _first = "";

    protected override void InitializeImpl() =>
        this.Follow(Manager.ActiveCount, () => _text.SetText(Manager.IsFirstFestival ? _first : _usual, true));
}

/// <summary>Opens the window that tells how festivals work.</summary>
public sealed class ShowHowToPlayMainViewExt : FestivalMainViewExt
{
    [Authored] private Button _openPopupButton = null!;

    protected override void InitializeImpl() => this.Hear(_openPopupButton, Manager.ShowHowToPlay);
}

/// <summary>Lets a view of the festivals come and go with the screen on which it always is.</summary>
public sealed class AutoInitFestivalMainView : Component, IScreenComponent
{
    /// <summary>The view that is filled; left out, the one on this same object.</summary>
    [Authored(Own = true)] private FestivalMainView _view = null!;

    public ICanvasVisual VisualRoot { get; set; } = null!;

    public void Show() => _view.Initialize(FestivalManager.Instance, VisualRoot);

    public void Hide() => _view.Dispose();
}
