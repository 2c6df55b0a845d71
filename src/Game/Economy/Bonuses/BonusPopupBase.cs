using Farmstead.Levels;
using Farmstead.Money;
using Farmstead.Rewards;
using Farmstead.Ui;

namespace Farmstead.Economy;

public sealed class BonusPopupShowInfo : PopupShowInfo
{
    public required AvailableBonus Bonus { get; init; }

    public required BonusManager BonusManager { get; init; }
}

/// <summary>A popup that tells what a bonus is, and gives it.</summary>
public sealed class BonusPopupBase : PopupBase
{
    [Authored] private TextUniversal _nameText = null!;
    [Authored] private TextUniversal _descriptionText = null!;

    /// <summary>The button for what the player does to get the bonus.</summary>
    [Authored] private MultiStateUiController _confirmButton = null!;

    /// <summary>Shows what the bonus brings.</summary>
    [Authored] private RewardSpawner _rewardRoot = null!;

    protected override void ShowImpl()
    {
        if (ShowData is not BonusPopupShowInfo info) return;
        var bonus = info.Bonus.Config;
        _nameText.SetText(bonus.Title, true);
        _descriptionText.SetText(bonus.Description, true);
        _rewardRoot.Spawn(new CommonRewardEntity(bonus.RewardEntity), this);
        this.Hear(_confirmButton, () => Collect(info));
    }

    protected override void HideImpl() => _rewardRoot.DeSpawn();

    private void Collect(BonusPopupShowInfo info)
    {
        Level.Current?.CollectLimitedOffer(info.Bonus.Config.AnalyticsName);
        _rewardRoot.Collect(_confirmButton.ChangeInfo);
        // The bonus may have run out during the advert: then the next one is there already.
        if (info.BonusManager.AvailableBonus.Value == info.Bonus) info.BonusManager.SetNewAvailableBonus();
        ClosePopup();
    }
}
