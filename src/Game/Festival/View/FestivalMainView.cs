/*
 * Hosts the extensions that present the FestivalManager on a screen or in a popup. Initialize
 * stores the manager and the canvas, and the extensions read both through View to list cycle
 * rewards, mark notifications and tie buttons to the manager. The extensions are built at the
 * first Initialize or TryGetExt and kept through Dispose, so the view can be shown again.
 * AutoInitFestivalMainView makes these calls from a screen's Show and Hide; other owners, such as
 * a popup, make them on their own.
 */
using System.Diagnostics.CodeAnalysis;
using Farmstead.Core;
using Farmstead.Rewards;
using Farmstead.Ui;

namespace Farmstead.Festival;

/// <summary>Shows the festivals of the village in some place: which of them, and what else, is up to its extensions.</summary>
public sealed class FestivalMainView : Component
{
    [Authored] private List<FestivalMainViewExt> _exts1 = [];
    [Authored] private List<FestivalMainViewExt> _exts2 = [];
    [Authored] private List<FestivalMainViewExt> _exts3 = [];

    private ExtController<FestivalMainViewExt>? _exts;

    public FestivalManager Manager { get; private set; } = null!;

    /// <summary>The screen or popup around it.</summary>
    public ICanvasVisual CanvasVisual { get; private set; } = null!;

    public void Initialize(FestivalManager manager, ICanvasVisual canvasVisual)
    {
        (Manager, CanvasVisual) = (manager, canvasVisual);
        (_exts ??= CreateExts()).Initialize();
    }

    /// <summary>
    /// Does nothing if the extensions were never made. Manager and CanvasVisual keep their last
    /// values, so they do not tell whether the view is in use.
    /// </summary>
    public void Dispose() => _exts?.Dispose();

    /// <summary>
    /// May be called before Initialize, as it builds the extensions if need be. What it finds is
    /// then created but not yet initialized.
    /// </summary>
    public bool TryGetExt<T>([NotNullWhen(true)] out T? ext) where T : class => (_exts ??= CreateExts()).TryGetExt(out ext);

    private ExtController<FestivalMainViewExt> CreateExts()
    {
        // Create runs once and gives each extension this view as its owner, while Initialize and
        // Dispose run with each showing. The lists are added in order before Create, so that it
        // reaches them all.
        var exts = new ExtController<FestivalMainViewExt>(ext => ext.Create(this), static ext => ext.Initialize(), static ext => ext.Dispose());
        exts.AddExts(_exts1);
        exts.AddExts(_exts2);
        exts.AddExts(_exts3);
        exts.Create();
        return exts;
    }
}

public abstract class FestivalMainViewExt : OwnedPart<FestivalMainView>
{
    public FestivalMainView View => Owner;
}

/// <summary>Tickets that can be had again and again.</summary>
public sealed class CyclesRewardsMainViewExt : FestivalMainViewExt
{
    [Authored] private List<CycleRewardConfig> _cycleRewards = [];
    [Authored] private Rectangle _cycleRewardsRoot = null!;

    private readonly List<CycleRewardView> _cycleViews = [];

    /// <summary>
    /// The live list, empty again after disposal. Positions need not match _cycleRewards, because a
    /// reward without a default prefab gets no view: if the second of three has none, the third is
    /// found at index 1.
    /// </summary>
    public IReadOnlyList<CycleRewardView> CycleViews => _cycleViews;

    protected override void InitializeImpl()
    {
        base.InitializeImpl();
        foreach (var config in _cycleRewards) Add(View.Manager.GetCycleReward(config));
    }

    protected override void DisposeImpl()
    {
        base.DisposeImpl();
        foreach (var view in _cycleViews)
        {
            // Ends the showing before the pool can hand the view to someone else.
            view.Hide();
            PoolUtils.ReturnObject(view);
        }
        _cycleViews.Clear();
    }

    private void Add(CycleRewardEntity cycle)
    {
        // Without a default prefab the reward is left out, and the others still appear.
        if (cycle.GetViewPrefab(ViewTag.Default) is not { } template) return;
        var view = PoolUtils.GetFromPool(template, _cycleRewardsRoot.Object);
        view.Object.MoveToFront();
        // The view gets its reward before Show puts it on the canvas.
        view.Setup(cycle);
        view.Show(View.CanvasVisual);
        _cycleViews.Add(view);
    }
}

/// <summary>Marks that there is something to be had.</summary>
public sealed class NotificationMainViewExt : FestivalMainViewExt
{
    [Authored] private IndicatorComponent _indicator = null!;

    protected override void InitializeImpl()
    {
        base.InitializeImpl();
        // Binds the mark to the manager's value, so nothing here has to ask for it again.
        this.Follow(View.Manager.IsNotification, _indicator.SetNotification);
    }
}

/// <summary>Opens the window in which festivals are started.</summary>
public sealed class OpenMainPopupViewExt : FestivalMainViewExt
{
    [Authored] private Button _openPopupButton = null!;

    public Button OpenPopupButton => _openPopupButton;

    protected override void InitializeImpl()
    {
        base.InitializeImpl();
        this.Hear(_openPopupButton, View.Manager.ShowPopup);
    }
}

/// <summary>Tells how festivals work.</summary>
public sealed class ShowHowToPlayMainViewExt : FestivalMainViewExt
{
    [Authored] private Button _openPopupButton = null!;

    protected override void InitializeImpl()
    {
        base.InitializeImpl();
        this.Hear(_openPopupButton, View.Manager.ShowHowToPlay);
    }
}

/// <summary>Lets a view of the festivals come and go with the screen on which it always is.</summary>
public sealed class AutoInitFestivalMainView : Component, IScreenComponent
{
    /// <summary>Left out, the own one.</summary>
    [Authored(Own = true)] private FestivalMainView _view = null!;

    public ICanvasVisual VisualRoot { get; set; } = null!;

    /// <summary>
    /// VisualRoot has to be set by now, as it is passed on as the canvas for all extensions.
    /// </summary>
    public void Show() => _view.Initialize(FestivalManager.Instance, VisualRoot);

    public void Hide() => _view.Dispose();
}
