/*
 * Lists what a festival entity brings, with one pooled view for each profit.
 * ShowProfitsEntityViewExt takes the views from the pool and initializes them, and each view's
 * extensions then fill in the picture and the value from its Profit. A view makes its extensions
 * on the first use of Exts and keeps them while it lies in the pool. On the way back the
 * extensions are disposed first, then Profit is cleared, and last the view is returned.
 */
using Farmstead.Core;
using Farmstead.Economy;
using Farmstead.Ui;

namespace Farmstead.Festival;

/// <summary>Shows one thing that a festival brings.</summary>
public sealed class FestivalEntityProfitView : Component
{
    [Authored] private List<FestivalEntityProfitViewExt> _exts1 = [];
    [Authored] private List<FestivalEntityProfitViewExt> _exts2 = [];
    [Authored] private List<FestivalEntityProfitViewExt> _exts3 = [];

    private ExtController<FestivalEntityProfitViewExt>? _exts;

    public FestivalEntityProfit Profit { get; private set; } = null!;

    public ICanvasVisual CanvasVisual { get; private set; } = null!;

    /// <summary>
    /// Made on demand, so an extension can be looked up even before Initialize. The field outlives
    /// Dispose, which is why creation happens once for a view and not once for each showing.
    /// </summary>
    public ExtController<FestivalEntityProfitViewExt> Exts => _exts ??= CreateExts();

    public void Initialize(FestivalEntityProfit profit, ICanvasVisual canvasVisual)
    {
        (Profit, CanvasVisual) = (profit, canvasVisual);
        Exts.Initialize();
    }

    public void Dispose()
    {
        // Comes before Profit is cleared, so that extensions can still read it while they are
        // disposed.
        Exts.Dispose();
        Profit = null!;
    }

    private ExtController<FestivalEntityProfitViewExt> CreateExts()
    {
        var exts = new ExtController<FestivalEntityProfitViewExt>(ext => ext.Create(this), static ext => ext.Initialize(), static ext => ext.Dispose());
        exts.AddExts(_exts1);
        exts.AddExts(_exts2);
        exts.AddExts(_exts3);
        exts.Create();
        return exts;
    }
}

public abstract class FestivalEntityProfitViewExt : OwnedPart<FestivalEntityProfitView>
{
    public FestivalEntityProfitView View => Owner;
}

/// <summary>The picture that the festival's config has for what it brings.</summary>
public sealed class IconProfitViewExt : FestivalEntityProfitViewExt
{
    [Authored] private Image _icon = null!;

    protected override void InitializeImpl()
    {
        base.InitializeImpl();
        // Without a ProfitsEntityConfigExt the image keeps the sprite it already has.
        if (View.Profit.Entity.Config.GetExt<ProfitsEntityConfigExt>() is { } config) _icon.Sprite = config.ProfitsIcon;
    }
}

/// <summary>What this festival adds, whatever others do.</summary>
public sealed class InitProfitViewExt : FestivalEntityProfitViewExt
{
    [Authored] private LevelProfitView _view = null!;

    public LevelProfitView LevelProfitView => _view;

    protected override void InitializeImpl()
    {
        base.InitializeImpl();
        _view.Initialize(View.Profit.Profit);
        // Set after Initialize so that the festival's own value has the last word. Extensions of
        // the inner view that do not take a value are left out.
        foreach (var ext in _view.Exts.Exts.OfType<ISetValueProfitView>()) ext.SetValue(View.Profit.Info.Value);
    }

    protected override void DisposeImpl()
    {
        base.DisposeImpl();
        _view.Dispose();
    }
}

/// <summary>Everything that the festival brings.</summary>
public sealed class ShowProfitsEntityViewExt : FestivalEntityViewExt
{
    [Authored] private FestivalEntityProfitView _profitViewPrefab = null!;
    [Authored] private SceneObject _root = null!;

    /// <summary>Measured anew when all are there.</summary>
    [Authored] private List<CustomContentSizeFitter> _sizeFitters = [];

    /// <summary>Taken in turn by those that have a mark.</summary>
    [Authored] private List<Color> _indicatorColors = [Color.White];

    private readonly List<FestivalEntityProfitView> _views = [];

    protected override void InitializeImpl()
    {
        base.InitializeImpl();
        // An entity without profits gives an empty list: no view is added, yet the fitters are
        // still refreshed.
        foreach (var profit in Entity.Exts.GetExt<ProfitsEntityExt>()?.Profits ?? []) Add(profit);
        foreach (var fitter in _sizeFitters) fitter.ForceRefresh();
    }

    protected override void DisposeImpl()
    {
        base.DisposeImpl();
        foreach (var view in _views)
        {
            // Has to happen before the return to the pool, while the view still has its Profit.
            view.Dispose();
            PoolUtils.ReturnObject(view);
        }
        _views.Clear();
    }

    private void Add(FestivalEntityProfit profit)
    {
        var view = PoolUtils.GetFromPool(_profitViewPrefab, _root);
        view.Object.MoveToFront();
        view.Initialize(profit, View.CanvasVisual);
        // The index is the number of views added before this one, whether or not they have a mark.
        // With three colours the first view gets colour 0 and the fourth gets 3 % 3 = 0 again; a
        // view without a mark uses up its turn. The list needs at least one colour as soon as a
        // view has a mark, since a remainder by zero throws. The view joins _views only
        // afterwards, which makes the count start at 0.
        if (view.Exts.GetExt<InitProfitViewExt>()?.LevelProfitView.Exts.GetExt<ColorIndicatorProfitViewExt>() is { } indicator)
            indicator.SetColor(_indicatorColors[_views.Count % _indicatorColors.Count]);
        _views.Add(view);
    }
}
