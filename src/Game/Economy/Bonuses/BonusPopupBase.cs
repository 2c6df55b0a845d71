using Farmstead.Levels;
using Farmstead.Money;
using Farmstead.Rewards;
using Farmstead.Ui;

namespace Farmstead.Economy;

public sealed class BonusPopupShowInfo : PopupShowInfo
{
    public required BonusConfig Bonus { get; init; }

    public required BonusManager BonusManager { get; init; }
}

/// <summary>Tells what a bonus is, and gives it.</summary>
public sealed class BonusPopupBase : PopupBase
{
    [Authored] private TextUniversal _nameText = null!;
    [Authored] private TextUniversal _descriptionText = null!;

    /// <summary>What the player does for it.</summary>
    [Authored] private MultiStateUiController _confirmButton = null!;

    /// <summary>Shows what it brings.</summary>
    [Authored] private RewardSpawner _rewardRoot = null!;

    protected override void ShowImpl()
    {
        base.ShowImpl();
        if (ShowData is not BonusPopupShowInfo info) return;
        _nameText.SetText(info.Bonus.Title, true);
        _descriptionText.SetText(info.Bonus.Description, true);
        _rewardRoot.Spawn(new CommonRewardEntity(info.Bonus.RewardEntity), this);
        this.Hear(_confirmButton, () => Collect(info));
    }

    protected override void HideImpl()
    {
        _rewardRoot.DeSpawn();
        base.HideImpl();
    }

    private void Collect(BonusPopupShowInfo info)
    {
        LevelsManager.Instance.GetCurrentLevel<Level>()?.CollectLimitedOffer(info.Bonus.AnalyticsName);
        _rewardRoot.Collect(_confirmButton.ChangeInfo);
        info.BonusManager.SetNewAvailableBonus();
        ClosePopup();
    }
}
