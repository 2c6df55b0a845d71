using Farmstead.Core;
using Farmstead.Money;
using Farmstead.Ui;

namespace Farmstead.Rewards;

public sealed class ListTovraRewardPopupShowInfo : TovraRewardPopupShowInfo
{
    /// <summary>What the rewards are for, as a text of the game; left out, the usual one.</summary>
    public string Words { get; init; } = "";

    /// <summary>
    /// Whether the rewards are shown on arriving at another place, which may pay back what the player could not take along.
    /// </summary>
    public bool IsArrival { get; init; }
}

/// <summary>A popup that shows rewards side by side. Whatever closes it takes them.</summary>
public sealed class ListTovraRewardPopup : TovraRewardPopup
{
    [Authored] private RewardSpawner _rewardsSpawner = new RewardViewSpawnInfo();

    /// <summary>Scrolls when there are more rewards than fit; it rests until the popup has appeared.</summary>
    [Authored] private CustomScrollRect? _customScrollRect;

    [Authored] private Button[] _collectButtons = [];

    [Authored] private TextUniversal _wordsText = null!;

    /// <summary>The words on the popup with the rewards for a player who has left a place.</summary>
    [Authored(Text = true)] private string _usualWords = "";

    /// <summary>On when a player who has left a place is paid back for leftover money that is of no use any more.</summary>
    [Authored] private SwitchableUiElementBase _refundRewardsSwitcher = null!;

    protected override void PreShowImpl()
    {
        base.PreShowImpl();
        _rewardsSpawner.Spawn(Rewards, this);
        var info = ShowData as ListTovraRewardPopupShowInfo;
        var words = info?.Words ?? "";
        _wordsText.SetText(words.Length > 0 ? words : _usualWords, true);
        _refundRewardsSwitcher.SwitchActivity(
            info is { IsArrival: true } && Rewards.Any(static reward => reward.Reward.BaseHandler is IPassingHandler));
    }

    protected override void ShowImpl()
    {
        if (_customScrollRect is not null && IsShowAnimated) _customScrollRect.Enabled = false;
        foreach (var button in _collectButtons) this.Hear(button, Collect);
    }

    protected override void InvokeShowCallback()
    {
        if (_customScrollRect is not null) _customScrollRect.Enabled = true;
    }

    protected override void HideImpl()
    {
        // The player gets the rewards also when a journey closes all popups.
        InvokeStartCollect();
        base.HideImpl();
    }

    protected override void HideFinishImpl()
    {
        _rewardsSpawner.DeSpawn();
        base.HideFinishImpl();
    }

    protected override void CloseButtonClicked() => Collect();

    private void Collect()
    {
        if (IsCollected) return;
        InvokeStartCollect();
        _rewardsSpawner.TryPlayAnimation(RewardAnimationInfo.None, CurrencyAnimationSpawnInfo.Default);
        // This popup greets the player, who opens the chests among the rewards later.
        if (Rewards.Any(static reward => reward.Reward is LocalChestReward)) ChestsHandler.TellWhereChestsWait();
        InvokeFinish();
    }
}
