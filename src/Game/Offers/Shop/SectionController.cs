using Farmstead.Core;

namespace Farmstead.Offers;

/// <summary>All that is on one tab of the shop.</summary>
public sealed class SectionController : IFollower
{
    public SectionController(IReadOnlyList<SectionEntityInfo> infos, ShopManager shop)
    {
        ShopManager = shop;
        Entities = ExtController.Of<SectionEntity, SectionController>(this);
        foreach (var info in infos)
        {
            var entity = info.CreateEntity();
            this.Hear(entity.IsNotification, Refresh);
            Entities.AddExt(entity);
        }
        Entities.Create();
        Entities.Initialize();
    }

    public ShopManager ShopManager { get; }

    public ExtController<SectionEntity> Entities { get; }

    /// <summary>Something waits on the tab.</summary>
    public ChangeableValue<bool> IsNotification { get; } = new();

    public bool IsPriorityOpen => Entities.Exts.Any(static entity => entity.IsPriorityOpen);

    /// <summary>The player looks at the tab.</summary>
    public void SetActive()
    {
        foreach (var entity in Entities.Exts) entity.ActiveSection();
    }

    private void Refresh() => IsNotification.Value = Entities.Exts.Any(static entity => entity.IsNotification.Value);
}
