using Farmstead.Money;
using Farmstead.Saving;
using Farmstead.Services;
using Farmstead.Ui;

namespace Farmstead.Rewards;

/// <summary>A request to hand over rewards.</summary>
public abstract class TovraRewardPopupShowInfo : PopupShowInfo
{
    /// <summary>What the popup shows and gives to the player.</summary>
    public IReadOnlyList<CommonRewardEntity> Rewards { get; set; } = [];

    /// <summary>Called when the player has the rewards, before anything flies.</summary>
    public Action? StartCollectCallback { get; set; }

    /// <summary>Called at the end, before the popup closes.</summary>
    public Action? FullCallback { get; set; }

    /// <summary>What a routine waits for: over when the popup closes, for whatever reason.</summary>
    public WaitForComplete? FullCoroutine { get; set; }

    /// <summary>Called when the popup has done its part and is gone, so that the next one may come.</summary>
    public Action? FinishCallback { get; set; }

    /// <summary>Tells the statistics where the rewards come from; the popup sets the place.</summary>
    public ResourceChangeInfo RewardChangeInfo { get; set; }

    /// <summary>Whether the popup gives the rewards; if not, somebody else does and they are only shown.</summary>
    public bool ShouldCollectReward { get; set; } = true;
}

/// <summary>
/// A popup that hands over rewards. They are the player's as soon as collecting begins; what is shown afterwards is for the
/// eye, so that whoever closes it early loses nothing.
/// </summary>
public abstract class TovraRewardPopup : PopupBase
{
    private TovraRewardPopupShowInfo? _showInfo;

    /// <summary>The list from which the popup gives; none while nothing is shown.</summary>
    public CommonRewardsList? List { get; private set; }

    /// <summary>The rewards as they are given.</summary>
    protected IReadOnlyList<CommonRewardEntity> Rewards => List?.Rewards ?? [];

    /// <summary>Whether the rewards are the player's already.</summary>
    protected bool IsCollected { get; private set; }

    protected override void PreShowImpl()
    {
        if (ShowData is not TovraRewardPopupShowInfo info) return;
        _showInfo = info;
        IsCollected = false;
        info.RewardChangeInfo = info.RewardChangeInfo with { Placement = Placement };
        List = CreateRewardsList(info.Rewards);
        List.Initialize();
    }

    protected override void HideImpl()
    {
        // Rewards that did not fly to a counter are announced now. Where coins still fly, their counter waits for them.
        foreach (var reward in Rewards) reward.RefreshHandler();
        _showInfo?.FullCoroutine?.Complete();
        _showInfo = null;
    }

    protected override void HideFinishImpl()
    {
        List?.Dispose();
        List = null;
    }

    /// <summary>
    /// Makes the list of rewards, which may be larger by what the player owns: what is shown is what is given.
    /// </summary>
    protected virtual CommonRewardsList CreateRewardsList(IReadOnlyList<CommonRewardEntity> rewards) => new(rewards);

    protected void InvokeStartCollect()
    {
        if (_showInfo is not { } info || IsCollected) return;
        IsCollected = true;
        // From now on the rewards keep their amounts, whatever happens to the income.
        List!.Exts.Dispose();
        if (info.ShouldCollectReward)
            foreach (var reward in Rewards) reward.CollectSilent(info.RewardChangeInfo);
        info.StartCollectCallback?.Invoke();
        StovanicSave.Instance.SaveSoon();
    }

    /// <summary>The popup has done its part, and is about to go.</summary>
    protected void Finish()
    {
        if (_showInfo is not { } info) return;
        info.FullCallback?.Invoke();
        OnHide += info.FinishCallback;
    }

    protected void InvokeFinish()
    {
        if (_showInfo is null) return;
        Finish();
        ClosePopup();
    }
}
