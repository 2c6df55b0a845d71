using Farmstead.Core;

namespace Farmstead.Rewards;

public sealed class ChestTovraRewardPopupShowInfo : TovraRewardPopupShowInfo
{
    /// <summary>The chest that the popup shows, as it is opened.</summary>
    public RewardChestUiController ChestPrefab { get; set; } = null!;

    /// <summary>The chests that are opened together, the best one first; none for packs and the like.</summary>
    public IReadOnlyList<LocalChestReward> Chests { get; set; } = [];

    /// <summary>Whether the player may leave the chest closed.</summary>
    public bool CanClose { get; set; }

    /// <summary>Whether the chest opens by itself, even if it could be pressed.</summary>
    public bool IsAutoOpen { get; set; }

    /// <summary>Whether the chest's contents come out at once, also where they usually come one by one.</summary>
    public bool IsQuick { get; set; }
}

/// <summary>Lets the player open a chest.</summary>
public sealed class ChestTovraRewardPopup : TovraRewardPopup
{
    /// <summary>The object in the popup below which the chest to open stands.</summary>
    [Authored] private SceneObject _chestRoot = null!;

    /// <summary>The chest that is opened; none while nothing is shown.</summary>
    public RewardChestUiController? Chest { get; private set; }

    /// <summary>Whether the chest is opened, and its contents are the player's.</summary>
    public bool IsOpened => IsCollected;

    protected override CommonRewardsList CreateRewardsList(IReadOnlyList<CommonRewardEntity> rewards) =>
        LocalUtils.CreateLocalRewardsWith(rewards);

    protected override void ShowImpl()
    {
        if (ShowData is not ChestTovraRewardPopupShowInfo info) return;
        // Gifts that came with the chest would fly across it, to counters that nobody sees.
        ScreensManager.CurrenciesController.LandAll();
        var chest = Chest = PoolUtils.GetFromPool(info.ChestPrefab, _chestRoot);
        (chest.Rectangle.SizeDelta, chest.Rectangle.AnchoredPosition) = (Vector2.Zero, Vector2.Zero);
        chest.OnStartOpening += InvokeStartCollect;
        chest.OnFinishCollect += InvokeFinish;
        chest.OnCloseEvent += CloseInteract;
        this.AtEnd(() =>
        {
            chest.OnStartOpening -= InvokeStartCollect;
            chest.OnFinishCollect -= InvokeFinish;
            chest.OnCloseEvent -= CloseInteract;
        });
        chest.Initialize(Rewards, info, this);
    }

    /// <summary>A player who closes an open chest is done with it alone: others that wait follow.</summary>
    protected override void CloseButtonClicked()
    {
        if (IsOpened) Finish();
    }

    protected override void HideImpl()
    {
        base.HideImpl();
        Chest?.Stop();
    }

    /// <summary>The chest is seen until the popup has gone.</summary>
    protected override void HideFinishImpl()
    {
        if (Chest is { } chest)
        {
            chest.Dispose();
            PoolUtils.ReturnObject(chest);
            Chest = null;
        }
        base.HideFinishImpl();
    }
}
