using System.Collections;
using Farmstead.Core;
using Farmstead.Levels;
using Farmstead.Money;
using Farmstead.Rewards;
using Farmstead.Services;
using Farmstead.Start;
using Farmstead.Ui;

namespace Farmstead.Offers;

/// <summary>A request to show an offer's window.</summary>
public sealed class CommonOfferPopupShowInfo : PopupShowInfo
{
    public OfferEntity Offer { get; set; } = null!;

    /// <summary>Real seconds for which nothing can be pressed where the offer was.</summary>
    public float LockDelay { get; set; } = -1;
}

/// <summary>An offer: whether it can be had now, and how often the player has seen it.</summary>
public sealed class OfferEntity : IFollower
{
    private readonly ConditionsContainer _mainConditions = new();

    public OfferEntity(OfferConfig config, OffersManager manager)
    {
        (Config, Manager, SaveData) = (config, manager, manager.SaveData.OffersSave.ExtractValue(config.Id));
        Exts = ExtController.Of<EntityExt, OfferEntity>(this);
        Rewards = LocalUtils.CreateLocalRewardsWith(config.RewardInfo.RewardsList);
        ShowPopupSequential = new ForceShowOfferSequentialExecutorImpl { Offer = config, IsUnasked = true };
    }

    public OfferConfig Config { get; }

    public OffersManager Manager { get; }

    public OfferSaveData SaveData { get; }

    public CommonRewardsList Rewards { get; }

    public ExtController<EntityExt> Exts { get; }

    /// <summary>Lets conditions look again when the player has seen it once more.</summary>
    public OfferShowsListener ShowsCountListener { get; } = new();

    /// <summary>Whether the offer can be had, and may be shown unasked.</summary>
    public ChangeableValue<bool> CanShow { get; } = new();

    /// <summary>Whether the player can pay for it: others are not shown unasked.</summary>
    public bool CanPay => Config.RewardInfo.UnlockInfo?.CanPurchase != false;

    /// <summary>Opens the window when its turn in the queue has come.</summary>
    public ForceShowOfferSequentialExecutorImpl ShowPopupSequential { get; }

    /// <summary>Called once the manager of all offers knows this one, since its own parts may ask the manager for it.</summary>
    internal void Begin()
    {
        Rewards.Initialize();
        foreach (var ext in Config.ConfigExts.OfType<CreateEntityExtConfigExt>())
        {
            var own = ext.CreateExt();
            this.Hear(own.CanShow, RefreshCanShow);
            Exts.AddExt(own);
        }
        Exts.Create();
        Exts.Initialize();
        _mainConditions.AddConditions(Config.MainConditions);
        this.Follow(_mainConditions.IsSuccess, RefreshCanShow);
    }

    public void MarkShowed()
    {
        SaveData.LastShowDate = CommonDateManager.Instance.Now;
        SaveData.ShowsCount++;
        ShowsCountListener.Refresh();
        foreach (var ext in Exts.Exts) ext.MarkShowed();
    }

    /// <summary>Opens the offer's window, also where it may not be shown unasked.</summary>
    public PopupBase? ShowPopup(CommonOfferPopupShowInfo? info = null)
    {
        info ??= new CommonOfferPopupShowInfo();
        info.Offer = this;
        if (Config.GetExt<PopupOfferConfigExt>() is not { } popup) return null;
        MarkShowed();
        LocalGameManager.Instance.GameSequential.Cancel(ShowPopupSequential);
        return ScreensManager.Instance.ShowPopup<PopupBase>(popup.PopupPrefab, info);
    }

    /// <summary>Lasts until the window is closed.</summary>
    public IEnumerator ShowPopupRoutine(CommonOfferPopupShowInfo info) =>
        new PopupSequentialExec(() => ShowPopup(info)).ProcessRoutine();

    /// <summary>Gives everything to the player, who has paid.</summary>
    public void Take(ResourceChangeInfo changeInfo, Vector3 position)
    {
        Rewards.TryPlayAnimation(
            new RewardAnimationInfo(RewardCollectType.Immediate, changeInfo), new CurrencyAnimationSpawnInfo(position, null));
        MarkTaken();
        foreach (var entity in Rewards.Rewards)
        {
            if (entity.Reward is not LocalChestReward chest) continue;
            for (var i = 0; i < entity.Value; i++) ChestsHandler.Instance.DefaultShow.Show(chest);
        }
    }

    public void MarkTaken()
    {
        SaveData.IsTaken = true;
        // Whoever bought the offer without opening its window has seen it, too: it is no longer new.
        SaveData.ShowsCount = Math.Max(SaveData.ShowsCount, 1);
        ShowsCountListener.Refresh();
        foreach (var ext in Exts.Exts) ext.MarkTaken();
        RefreshCanShow();
    }

    /// <summary>Creates the offer's view for a place; none where the offer has no look for such a place.</summary>
    /// <param name="tag">One of <see cref="CustomViewTag"/>: the place where the offer is shown.</param>
    public OfferView? CreateViewPrefab(SceneObject root, string tag)
    {
        if (Config.ConfigExts.OfType<CustomViewConfigExt>().FirstOrDefault(ext => ext.Tag == tag) is not { } look)
        {
            Log.Error("NO asset tag for " + Config.Name);
            return null;
        }
        if (look.ViewPrefab.GetLoadedAssetAs<OfferView>() is not { } template)
        {
            Log.Error("No offer prefab. " + Config.Name);
            return null;
        }
        var view = PoolUtils.GetFromPool(template, root);
        view.Setup(this);
        return view;
    }

    private void RefreshCanShow() => CanShow.Value =
        (Config.IsRepeatable || !SaveData.IsTaken) && Exts.Exts.All(static ext => ext.CanShow.Value)
            && _mainConditions.IsSuccess.Value;
}

public sealed class OfferShowsListener : IConditionController
{
    public event Action? OnConditionRefresh;

    public void Refresh() => OnConditionRefresh?.Invoke();
}

/// <summary>Holds while the player has seen the offer so often.</summary>
public sealed class ShowsCountCondition : OneCommonConditionBase
{
    [Authored] public OfferConfig Offer { get; set; } = null!;

    [Authored] public MinMaxInt TargetRange { get; set; } = MinMaxInt.All;

    public override IConditionController ConditionController => Offer.OfferEntity.ShowsCountListener;

    protected override bool IsSuccessImpl => TargetRange.IsInside(Offer.OfferEntity.SaveData.ShowsCount);
}
