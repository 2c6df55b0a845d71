using Farmstead.Core;
using Farmstead.Money;
using Farmstead.Services;

namespace Farmstead.Offers;

/// <summary>Lets the shop open on a certain tab now and then.</summary>
public sealed class CooldownPrioritySectionInfo : SectionEntityInfo
{
    /// <summary>The time since the player last looked at the tab after which the shop opens on it.</summary>
    [Authored] public TimeInfo CooldownTime { get; private set; }

    public override SectionEntity CreateEntity() => new CooldownPrioritySection(CooldownTime.Time);
}

/// <summary>Lets a tab of the shop come first after a wait, which begins anew with each start of the game.</summary>
public sealed class CooldownPrioritySection(TimeSpan cooldown) : SectionEntity
{
    private DateTime _lastShowDate = DateTime.MinValue;

    public override bool IsPriorityOpen =>
        CommonDateManager.Instance.IsWaitOver(_lastShowDate, cooldown, start => _lastShowDate = start);

    public override void ActiveSection() => _lastShowDate = CommonDateManager.Instance.Now;
}

/// <summary>Marks a tab of the shop while something waits there for the player.</summary>
public sealed class WaitingSectionInfo : SectionEntityInfo
{
    /// <summary>While all these conditions hold, something waits for the player on this tab of the shop.</summary>
    [Authored] public List<CommonConditionBase> Conditions { get; private set; } = [];

    public override SectionEntity CreateEntity() => new WaitingSection(Conditions);
}

public sealed class WaitingSection(IReadOnlyList<CommonConditionBase> conditions) : SectionEntity
{
    protected override void InitializeImpl()
    {
        this.Hear(conditions, Refresh);
        Refresh();
    }

    private void Refresh() => IsNotification.Value = CommonConditionsUtils.IsConditionsSuccess(conditions);
}

/// <summary>Shows an offer on a tab of the shop for as long as it holds.</summary>
public sealed class OfferSectionEntityInfo : SectionEntityInfo, IPlacedSectionInfo, ISelfChecking
{
    [Authored] public OfferConfig Config { get; private set; } = null!;

    [Authored] public SectionViewPlacement ViewPlacement { get; private set; }

    public override SectionEntity CreateEntity() => new OfferSectionEntity(this);

    public IEnumerable<string> FindMistakes() => Config.FindMissing(CustomViewTag.Section);
}

public sealed class OfferSectionEntity(OfferSectionEntityInfo info) : SectionEntity, IUiElementSectionEntity
{
    /// <summary>The offer on the shop's tab. Its time begins when somebody looks at it.</summary>
    public OfferEntity OfferEntity => info.Config.OfferEntity;

    public SectionViewPlacement ViewPlacement => info.ViewPlacement;

    public Component? CreateUiElement(Rectangle root) => OfferEntity.CreateViewPrefab(root.Object, CustomViewTag.Section);

    /// <summary>
    /// An offer that is a present gets a mark on its tab. An offer with a price is announced on the main screen alone.
    /// </summary>
    protected override void InitializeImpl()
    {
        if (info.Config.RewardInfo.UnlockInfo is FreeMultiStateInfo)
            this.Follow(OfferEntity.CanShow, canTake => IsNotification.Value = canTake);
    }
}

/// <summary>A part of a tab that sells things side by side.</summary>
public sealed class ListElementsSectionInfo : SectionEntityInfo, IPlacedSectionInfo
{
    [Authored(Needed = true)] public List<ShopElementConfig> Elements { get; private set; } = [];

    [Authored] public SectionViewPlacement ViewPlacement { get; private set; }

    /// <summary>The container in which the things for sale are shown.</summary>
    [Authored] public SectionListElementsViewContainer ViewContainer { get; private set; } = null!;

    public override SectionEntity CreateEntity() => new ListElementsSectionEntity(this);
}

public sealed class ListElementsSectionEntity(ListElementsSectionInfo info) : SectionEntity, IUiElementSectionEntity
{
    public IReadOnlyList<ShopElementConfig> Elements => info.Elements;

    public SectionViewPlacement ViewPlacement => info.ViewPlacement;

    public Component CreateUiElement(Rectangle root) => info.ViewContainer.Instantiate(root.Object);
}
