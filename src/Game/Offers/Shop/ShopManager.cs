using Farmstead.Configs;
using Farmstead.Core;
using Farmstead.Levels;
using Farmstead.Outside;
using Farmstead.Rewards;
using Farmstead.Saving;
using Farmstead.Services;
using Keys = Farmstead.Outside.AnalyticsKeys.Shop;

namespace Farmstead.Offers;

/// <summary>What is saved of the shop.</summary>
[SaveName("ShopSaveData")]
public sealed class ShopSaveData : StovanicSaveData
{
    /// <summary>How far the player is with the shop's repeated gifts, by the id of each gift's place in the shop.</summary>
    [StovanicSave] public Dictionary<string, CycleRewardSaveData> CycleRewardSections { get; set; } = [];

    /// <summary>Whether the shop's first free coins still wait for a player who has left the lesson about them.</summary>
    [StovanicSave] public bool IsPresentLeft { get; set; }
}

/// <summary>Knows what the shop sells, also while its window is closed.</summary>
public sealed class ShopManager : Singleton<ShopManager>
{
    private readonly Dictionary<ShopElementConfig, ShopElement> _shopElements = [];

    /// <summary>Raised when it can have changed whether the shop may be opened.</summary>
    public event Action? OnLockedShopRefresh;

    public ShopConfig Config { get; private set; } = null!;

    public ShopSaveData SaveData { get; private set; } = null!;

    public CommonDateManager DateManager { get; private set; } = null!;

    public ShopManagerLockedShopListener LockedShopListener { get; private set; } = null!;

    /// <summary>Whether something waits for the player on any tab of the shop.</summary>
    public ChangeableValue<bool> IsNotification { get; } = new();

    public ChangeableValue<bool> IsDefaultSectionNotification { get; } = new();

    public ChangeableValue<bool> IsChestSectionNotification { get; } = new();

    public ChangeableValue<bool> IsOffersSectionNotification => OffersSection.IsNotification;

    public SectionController DefaultSection { get; private set; } = null!;

    public SectionController ChestSection { get; private set; } = null!;

    public SectionController OffersSection { get; private set; } = null!;

    /// <summary>The chest that grows, if the shop has one.</summary>
    public SpecialChestEntityExt? SpecialChest => ChestSection.Entities.Exts.OfType<CycleRewardSectionEntity>()
        .Select(static cycle => cycle.CycleRewardEntity.TryGetExt<SpecialChestEntityExt>(out var chest) ? chest : null)
        .FirstOrDefault(static chest => chest is not null);

    /// <summary>Whether the first coins from the shop cost nothing, and the player has not taken them yet.</summary>
    public bool HasPresent => SaveData.IsPresentLeft
        || (Config.ShopTutorial is { } lesson && CommonTutorialManager.Instance.GetTutorialAvailable(lesson));

    public bool CanShowShop => CommonConditionsUtils.IsConditionsSuccess(Config.ShowShopConditions);

    public override void Initialize()
    {
        Config = GameConfigsProvider.Instance.GetConfig<ShopConfig>() ?? new ShopConfig();
        DateManager = CommonDateManager.Instance;
        SaveData = StovanicSave.Instance.GetData<ShopSaveData>()!;
        LockedShopListener = new ShopManagerLockedShopListener(this);
        DefaultSection = new SectionController(Config.DefaultSectionElements, this);
        ChestSection = new SectionController(Config.ChestsSectionElements, this);
        OffersSection = new SectionController(Config.OffersSectionElements, this);
        this.Follow(DefaultSection.IsNotification, RefreshDefaultNotification);
        var tutorials = CommonTutorialManager.Instance;
        tutorials.OnTutorialCompleted += OnTutorialCompleted;
        this.AtEnd(() => tutorials.OnTutorialCompleted -= OnTutorialCompleted);
        this.Follow(ChestSection.IsNotification, isOn => IsChestSectionNotification.Value = isOn);
        this.Follow(IsOffersSectionNotification, RefreshNotification);
        this.Follow(IsDefaultSectionNotification, RefreshNotification);
        this.Follow(IsChestSectionNotification, RefreshNotification);
        OnLockedShopRefresh?.Invoke();
    }

    /// <summary>
    /// Finds the shop's entry for the settings of a thing for sale: always the same entry for the same settings.
    /// </summary>
    public ShopElement GetShopElement(ShopElementConfig config)
    {
        if (!_shopElements.TryGetValue(config, out var element)) _shopElements[config] = element = new ShopElement(config, this);
        return element;
    }

    /// <summary>The player has the shop's first free coins. Nobody has to be led to them any more.</summary>
    public void TakePresent()
    {
        if (!HasPresent) return;
        if (!SaveData.IsPresentLeft) CommonTutorialManager.Instance.CompleteTutorial(Config.ShopTutorial!, shouldHide: true);
        SaveData.IsPresentLeft = false;
        RefreshDefaultNotification();
    }

    /// <summary>Tells the statistics what was bought in the shop.</summary>
    public void SendPurchase(IShopUiElement element)
    {
        // A wide window shows all tabs at once: what counts is the one on which the thing lies.
        var section = element.VisualRoot.CanvasBehaviour.Get<ISectionScreen>()?.Sections.Sections
            .FirstOrDefault(tab => element.Object.IsBelow(tab.Object));
        AnalyticsManager.SendWhenActiveEvent(Keys.BuyEvent, new Dictionary<string, object>
        {
            [Keys.TabParam] = section?.SectionKey ?? "",
            [Keys.CategoryParam] = element.Category,
            [Keys.ItemParam] = element.Id,
            [Keys.ProgressParam] = element.Progress,
            [Keys.PurchaseParam] = element.PurchaseType,
        });
    }

    private void OnTutorialCompleted(CommonTutorialConfig tutorial)
    {
        if (tutorial != Config.ShopTutorial) return;
        SaveData.IsPresentLeft = true;
        RefreshDefaultNotification();
    }

    private void RefreshDefaultNotification() =>
        IsDefaultSectionNotification.Value = HasPresent || DefaultSection.IsNotification.Value;

    private void RefreshNotification() => IsNotification.Value =
        IsDefaultSectionNotification.Value || IsChestSectionNotification.Value || IsOffersSectionNotification.Value;
}

/// <summary>Lets conditions be asked again when the shop may have opened.</summary>
public sealed class ShopManagerLockedShopListener : IConditionController
{
    public ShopManagerLockedShopListener(ShopManager shop) => shop.OnLockedShopRefresh += () => OnConditionRefresh?.Invoke();

    public event Action? OnConditionRefresh;
}

/// <summary>Holds until the player has taken the shop's first free coins.</summary>
public sealed class ShopPresentCondition : OneCommonConditionBase
{
    public override IConditionController ConditionController => ShopManager.Instance.IsDefaultSectionNotification;

    protected override bool IsSuccessImpl => ShopManager.Instance.HasPresent;
}
