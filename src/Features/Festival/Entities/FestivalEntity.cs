using Farmstead.Core;
using Farmstead.Money;
using Farmstead.Rewards;
using Farmstead.Ui;

namespace Farmstead.Festival;

/// <summary>A festival that can be started, runs or has ended. Everything it does is done by its extensions.</summary>
public sealed class FestivalEntity : IFollower
{
    public FestivalEntity(FestivalEntityConfig config, FestivalManager manager)
    {
        (Config, Manager) = (config, manager);
        Exts = ExtController.Of<FestivalEntityExt, FestivalEntity>(this);
        // The part that knows whether the festival runs is added first: when others hear that the festival has ended, its
        // times are cleared already.
        Exts.AddExt(ActivateExt);
        foreach (var ext in config.Exts.OfType<ICreatableFestivalConfigExt>()) Exts.AddExt(ext.CreateEntityExt);
        Exts.Create();
        PurchaseExt =
            Exts.GetExt<PurchaseEntityExt>() ?? throw new InvalidOperationException($"{config.Name} has no PurchaseConfigExt.");
    }

    public FestivalEntityConfig Config { get; }

    public string Id => Config.Id;

    public FestivalManager Manager { get; }

    public ActivateEntityExt ActivateExt { get; } = new();

    public PurchaseEntityExt PurchaseExt { get; }

    public ExtController<FestivalEntityExt> Exts { get; }

    /// <summary>Whether the festival does not run and could be started.</summary>
    public ChangeableValue<bool> IsNotification { get; } = new();

    public void Initialize()
    {
        Exts.Initialize();
        this.Follow(PurchaseExt.IsNotification, RefreshNotification);
    }

    public void Dispose()
    {
        this.StopFollowing();
        Exts.Dispose();
    }

    /// <summary>Finds how the festival is shown in a place of the interface; none when it is not shown there.</summary>
    public FestivalEntityView? GetViewPrefab(string viewTag) =>
        Find<EntityViewConfigExt>(viewTag)?.ViewPrefab.GetLoadedAssetAs<FestivalEntityView>();

    public Sprite? GetIllustration(string viewTag) => Find<IllustrationEntityConfigExt>(viewTag)?.Illustration;

    public Color GetColor(string viewTag) =>
        (Find<ColorEntityConfigExt>(viewTag) ?? Config.GetExt<ColorEntityConfigExt>())?.Color ?? Color.White;

    /// <summary>Pays rewards that one can only get while the festival runs.</summary>
    public void Pay(CommonRewardsList rewards, ResourceChangeInfo changeInfo)
    {
        var before = LevelCurrencyHandler.Instance.Balance;
        rewards.CollectAll(changeInfo);
        Exts.GetExt<FarewellEntityExt>()?.CountGift(LevelCurrencyHandler.Instance.Balance - before);
    }

    public void ShowInfoPopup()
    {
        if (Config.Exts.OfType<InfoEntityConfigExt>().LastOrDefault() is { } info)
            ScreensManager.Instance.ShowPopup<EntityPopup>(info.EntityInfoPopup, new EntityPopupShowInfo { Entity = this });
    }

    private void RefreshNotification() => IsNotification.Value = !ActivateExt.IsActive.Value && PurchaseExt.IsNotification.Value;

    private T? Find<T>(string viewTag) where T : TaggedFestivalConfigExt =>
        viewTag.Length == 0 ? null : Config.Exts.OfType<T>().FirstOrDefault(ext => ext.Tag == viewTag);
}

/// <summary>Something that belongs to a festival in the game: the festival lets it begin and end.</summary>
public abstract class FestivalEntityExt : OwnedPart<FestivalEntity>
{
    public FestivalEntity Entity => Owner;
}
