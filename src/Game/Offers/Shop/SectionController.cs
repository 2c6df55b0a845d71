using Farmstead.Core;

namespace Farmstead.Offers;

/// <summary>Everything that is on one tab of the shop, also while nobody looks at it.</summary>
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

    /// <summary>Whether something waits on the shop's tab.</summary>
    public ChangeableValue<bool> IsNotification { get; } = new();

    public bool IsPriorityOpen => Entities.Exts.Any(static entity => entity.IsPriorityOpen);

    /// <summary>Called when the player looks at the shop's tab.</summary>
    public void SetActive()
    {
        foreach (var entity in Entities.Exts) entity.ActiveSection();
    }

    private void Refresh() => IsNotification.Value = Entities.Exts.Any(static entity => entity.IsNotification.Value);
}
