using Farmstead.Core;
using Farmstead.Economy;
using Farmstead.Ui;

namespace Farmstead.Festival;

/// <summary>Shows one thing that a festival adds to the economy.</summary>
public sealed class FestivalEntityProfitView
    : BoundView<FestivalEntityProfitView, FestivalEntityProfit, FestivalEntityProfitViewExt>;

public abstract class FestivalEntityProfitViewExt : OwnedPart<FestivalEntityProfitView>
{
    public FestivalEntityProfitView View => Owner;
}

/// <summary>Shows the picture that the festival's config names.</summary>
public sealed class IconProfitViewExt : FestivalEntityProfitViewExt
{
    [Authored] private Image _icon = null!;

    protected override void InitializeImpl()
    {
        if (View.Entity.Entity.Config.GetExt<ProfitsEntityConfigExt>() is { } config) _icon.Sprite = config.ProfitsIcon;
    }
}

/// <summary>Shows how much this festival adds, whatever others do.</summary>
public sealed class InitProfitViewExt : FestivalEntityProfitViewExt
{
    [Authored] private LevelProfitView _view = null!;

    public LevelProfitView LevelProfitView => _view;

    protected override void InitializeImpl()
    {
        _view.ShowFor(this, View.Entity.Profit);
        foreach (var ext in _view.Exts.Exts.OfType<ISetValueProfitView>()) ext.SetValue(View.Entity.Info.Value);
    }
}

/// <summary>Shows everything that the festival adds to the economy.</summary>
public sealed class ShowProfitsEntityViewExt : FestivalEntityViewExt
{
    [Authored] private FestivalEntityProfitView _profitViewPrefab = null!;
    [Authored] private SceneObject _root = null!;

    /// <summary>The elements whose size is worked out anew when all bonuses are there.</summary>
    [Authored] private List<CustomContentSizeFitter> _sizeFitters = [];

    /// <summary>For those additions that have a coloured mark; they take the colours in turn.</summary>
    [Authored(Needed = true)] private List<Color> _indicatorColors = [Color.White];

    private readonly List<FestivalEntityProfitView> _views = [];

    protected override void InitializeImpl()
    {
        foreach (var profit in Entity.Exts.GetExt<ProfitsEntityExt>()?.Profits ?? []) Add(profit);
        foreach (var fitter in _sizeFitters) fitter.ForceRefresh();
    }

    protected override void DisposeImpl() => _views.Release();

    private void Add(FestivalEntityProfit profit)
    {
        var color = _indicatorColors[_views.Count % _indicatorColors.Count];
        var view = _views.Spawn(_profitViewPrefab, _root, profit, View.CanvasVisual);
        if (view.Exts.GetExt<InitProfitViewExt>()?.LevelProfitView.Exts.GetExt<ColorIndicatorProfitViewExt>() is { } indicator)
            indicator.SetColor(color);
    }
}
