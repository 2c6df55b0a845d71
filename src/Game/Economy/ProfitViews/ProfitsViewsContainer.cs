using Farmstead.Core;
using Farmstead.Ui;

namespace Farmstead.Economy;

/// <summary>Shows several of the economy's numbers below each other. Which ones is up to its extensions.</summary>
public sealed class ProfitsViewsContainer : Component
{
    private const float Accuracy = 1e-7f;

    /// <summary>Whether a number may have more than one view.</summary>
    [Authored] private bool _allowDuplicateViews;

    /// <summary>The views are put below it.</summary>
    [Authored] private SceneObject _profitUiRoot = null!;

    /// <summary>Copied for each number that gets no other one.</summary>
    [Authored] private LevelProfitView _profitView = null!;

    [Authored] private List<CustomResizableRect> _sizeFitters = [];
    [Authored] private List<ProfitsViewsContainerExt> _exts1 = [];

    private readonly List<LevelProfitView> _views = [];
    private ExtController<ProfitsViewsContainerExt>? _exts;

    /// <summary>What shows this container.</summary>
    public ICanvasVisual CanvasVisual { get; private set; } = null!;

    public ExtController<ProfitsViewsContainerExt> Exts => _exts ?? CreateExts();

    public IReadOnlyList<LevelProfitView> Views => _views;

    public void Initialize(ICanvasVisual canvasVisual)
    {
        CanvasVisual = canvasVisual;
        Exts.Initialize();
        GuiUtils.ForceRefresh(_sizeFitters);
    }

    public void Dispose()
    {
        Exts.Dispose();
        PoolUtils.ReturnAll(_views, static view => view.Dispose());
    }

    /// <summary>
    /// Shows a number in a view: in the one that it has already, unless each number may have several.
    /// </summary>
    /// <param name="template">Copied in place of the usual one.</param>
    public LevelProfitView Create(LevelProfitImpl profit, LevelProfitView? template = null)
    {
        if (!_allowDuplicateViews && ViewByConfig(profit.Config) is { } known) return known;
        var view = PoolUtils.GetFromPool(template ?? _profitView, _profitUiRoot);
        view.Object.MoveToFront();
        view.Initialize(profit);
        _views.Add(view);
        return view;
    }

    public LevelProfitView? ViewByConfig(ItemProfitConfig config) => _views.Find(view => view.Entity.Config == config);

    /// <summary>Shows what a kind of feature adds to a number; false when that is nothing.</summary>
    public bool TryCreateForGroup(LevelProfitImpl profit, string groupId)
    {
        if (!profit.TryGetGroup(groupId, out var keys)) return false;
        var isAny = false;
        foreach (var key in keys)
        {
            if (!profit.TryGetValue(key, out var value) || MathUtils.IsEquals(value, 0, Accuracy)) continue;
            Create(profit).Exts.GetExt<ValueWithGroupIdProfitViewExt>()?.Add(key);
            isAny = true;
        }
        return isAny;
    }

    public void Sort(Comparison<LevelProfitView> comparison)
    {
        _views.Sort(comparison);
        for (var i = 0; i < _views.Count; i++) _views[i].Object.SiblingIndex = i;
    }

    private ExtController<ProfitsViewsContainerExt> CreateExts()
    {
        _exts = ExtController.Of<ProfitsViewsContainerExt, ProfitsViewsContainer>(this);
        _exts.AddExts(_exts1);
        _exts.Create();
        return _exts;
    }
}

/// <summary>Adds something to a view that lists numbers of the economy.</summary>
public abstract class ProfitsViewsContainerExt : OwnedPart<ProfitsViewsContainer>
{
    public ProfitsViewsContainer Container => Owner;
}

/// <summary>Shows all numbers of the economy to which one kind of feature adds.</summary>
public sealed class GroupIdContainerViewExt : ProfitsViewsContainerExt
{
    /// <summary>Numbers of the economy that are left out here, since they are shown elsewhere.</summary>
    [Authored] private List<ItemProfitConfig> _excludeProfits = [];

    /// <summary>
    /// The kind of feature whose additions to the economy's numbers are shown, by the name that it adds them under; features
    /// may set it themselves.
    /// </summary>
    [Authored] private string _groupId = "";

    /// <summary>Only numbers of the economy that are marked for this list are shown; left out, all of them.</summary>
    [Authored] private ItemProfitType _profitType;

    public void Setup(string groupId) => _groupId = groupId;

    protected override void InitializeImpl()
    {
        foreach (var profit in ProfitService.Instance.AllProfits)
            if (profit.Config.ProfitType.HasFlag(_profitType) && !_excludeProfits.Contains(profit.Config))
                Container.TryCreateForGroup(profit, _groupId);
    }
}

/// <summary>Colours the displays of the economy's numbers with the colours of a list in turn.</summary>
public sealed class ColorIndicatorProfitViewContainerExt : ProfitsViewsContainerExt
{
    [Authored(Needed = true)] private List<Color> _indicatorColors = [];

    protected override void InitializeImpl()
    {
        for (var i = 0; i < Container.Views.Count; i++)
            Container.Views[i].Exts.GetExt<ColorIndicatorProfitViewExt>()?.SetColor(_indicatorColors[i % _indicatorColors.Count]);
    }
}

/// <summary>Switches a part of the interface on while there are no numbers of the economy to show.</summary>
public sealed class NoViewsContainerSwitcherExt : ProfitsViewsContainerExt
{
    [Authored] private SwitchableUiElementBase _noProfitSwitcher = null!;

    protected override void InitializeImpl() => _noProfitSwitcher.SwitchActivity(Container.Views.Count == 0);
}
