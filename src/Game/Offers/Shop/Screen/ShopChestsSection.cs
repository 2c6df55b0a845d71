using Farmstead.Core;
using Farmstead.Rewards;

namespace Farmstead.Offers;

/// <summary>The tab of the shop that sells chests, one view for each kind.</summary>
public sealed class ShopChestsSection : ShopSectionBase
{
    /// <summary>Seconds between two chests that play when the shop points at them.</summary>
    [Authored] private float _delayBetweenChestFocusing = 0.1f;

    [Authored] private SceneObject _chestsRoot = null!;

    private readonly List<ShopUiElement> _views = [];

    public override SectionController Controller => Manager.ChestSection;

    protected override ChangeableValue<bool> LocalNotification => Manager.IsChestSectionNotification;

    protected override IReadOnlyList<SectionEntityInfo> InfosOf(ShopConfig shop) => shop.ChestsSectionElements;

    /// <summary>Scrolls the shop to its chests and lets them play their animations one after another.</summary>
    public void FocusChest()
    {
        if (_views.Count == 0) return;
        FocusAtTarget(_views[0], () =>
        {
            for (var i = 1; i < _views.Count; i++) _views[i].FocusFinish(_delayBetweenChestFocusing * i);
        });
    }

    protected override void InitializeImpl()
    {
        base.InitializeImpl();
        foreach (var config in ChestsHandler.Instance.Container.ShopInfos)
        {
            var view = config.CreateView(_chestsRoot);
            view.Object.MoveToFront();
            view.Initialize(config, VisualRoot);
            _views.Add(view);
        }
    }

    protected override void DisposeImpl()
    {
        base.DisposeImpl();
        PoolUtils.ReturnAll(_views, static view => view.Dispose());
    }
}
