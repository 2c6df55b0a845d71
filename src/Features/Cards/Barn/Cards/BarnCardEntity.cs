using Farmstead.Core;
using Farmstead.Money;
using Farmstead.Ui;

namespace Farmstead.Cards;

/// <summary>
/// A card of the barn as it is now. Copies lie beside the card until an upgrade takes them; the copies that have gone into it
/// decide its level, which counts from 0.
/// </summary>
public sealed class BarnCardEntity(BarnCardsReward reward, BarnCardData saveData, BarnCardsManager manager) : IConditionController
{
    private const float Accuracy = 0.001f;

    /// <summary>Raised when the card has another level.</summary>
    public event Action? OnConditionRefresh;

    public event Action? OnCardUpgraded;

    public BarnCardsReward Reward => reward;

    public BarnCardData SaveData => saveData;

    public BarnCardsManager Manager => manager;

    public CommonProgressionController Progression { get; } = new(reward.Rarity.CardsCountProgression);

    /// <summary>What the card costs to be upgraded from each level.</summary>
    public Curve CurrentUpgradeCurve { get; } = manager.GetCardUpgradeCurve(reward.Rarity);

    public List<BarnCardProfit> Profits { get; } = [];

    /// <summary>The copies beside the card as a share of what the next level takes; 0 at the last level.</summary>
    public ChangeableValue<float> ProgressToNext { get; } = new();

    /// <summary>The price of the card's next upgrade.</summary>
    public ChangeableValue<float> UpgradeValue { get; } = new();

    /// <summary>Whether there are enough copies for an upgrade of the card, and the price can be paid.</summary>
    public ChangeableValue<bool> UpgradeAvailable { get; } = new();

    public ChangeableValue<bool> IsNotification { get; } = new();

    public SpendMultiStateInfo UpgradeInfo => reward.Rarity.UpgradeInfo;

    public bool CanUpgradeByProgress => ProgressToNext.Value >= 1;

    private SpendSettingsBase? Payment => UpgradeInfo.SpendInfo.Settings;

    /// <summary>Lets the barn card listen to everything that it depends on, until the barn ends.</summary>
    public void Initialize()
    {
        foreach (var info in reward.ProfitInfos) Profits.Add(new BarnCardProfit(info, this));
        manager.Hear(saveData.CurrentExpValue, RefreshProgress);
        manager.Hear(saveData.CollectedExpValue, RefreshProgress);
        manager.Hear(saveData.IsNew, RefreshNotification);
        manager.Hear(UpgradeAvailable, RefreshNotification);
        manager.Hear(ProgressToNext, RefreshUpgradeAvailable);
        manager.Hear(UpgradeValue, RefreshUpgradeAvailable);
        manager.Hear(saveData.IsPurchased, RefreshUpgradeAvailable);
        manager.Hear(Payment?.Implementation, RefreshUpgradeAvailable);
        Progression.OnCurrentLevelChanged += _ => ApplyLevel();
        RefreshProgress();
        ApplyLevel();
        RefreshUpgradeAvailable();
        RefreshNotification();
    }

    /// <summary>
    /// Adds copies of the card, or takes them when there are fewer than none. The first copies bring the card.
    /// </summary>
    public void AddCollected(int count, ResourceChangeInfo changeInfo)
    {
        var isFirst = !saveData.IsPurchased.Value;
        if (isFirst) Purchase();
        saveData.CollectedExpValue.Value = Math.Max(0, saveData.CollectedExpValue.Value + count);
        manager.Reports.SendCardGet(this, count, isFirst, changeInfo);
    }

    public void Purchase()
    {
        manager.SaveData.LastFound = reward.Id;
        saveData.IsPurchased.Value = true;
        saveData.IsNew.Value = true;
    }

    /// <summary>Upgrades the barn card. The calling code has checked that this is possible, and has taken the price.</summary>
    public void UpgradeCardForce()
    {
        var (level, copies) = (Progression.CurrentLevel, Progression.ExpForNextLevel);
        saveData.CollectedExpValue.Value -= copies;
        // Copies are put into a barn card from the start of its level at least: else they would be gone without a new level.
        saveData.CurrentExpValue.Value = Math.Max(saveData.CurrentExpValue.Value, Progression.Settings.MinValue) + copies;
        if (Progression.CurrentLevel > level) manager.Reports.SendCardUpgrade(this, level, Progression.CurrentLevel);
        OnCardUpgraded?.Invoke();
    }

    public bool CanPay(float price) => Payment?.CanSpendValue(price) == true;

    /// <summary>Pays for the card's next level, if the player can.</summary>
    public bool TryUpgrade(ResourceChangeInfo changeInfo)
    {
        if (!UpgradeAvailable.Value || Payment is not { } payment) return false;
        var isPaid = false;
        payment.TrySpendValue(new SpendInfo(result => isPaid = result, UpgradeValue.Value, changeInfo));
        if (isPaid) UpgradeCardForce();
        return isPaid;
    }

    public void ClearNew() => saveData.IsNew.Value = false;

    public void ShowCardPopup(CardPopupShowInfo? info = null)
    {
        info ??= new CardPopupShowInfo();
        info.Card = this;
        ScreensManager.Instance.ShowPopup<CardPopup>(info);
        ClearNew();
    }

    private void RefreshProgress()
    {
        Progression.CurrentValue = saveData.CurrentExpValue.Value;
        var copies = Progression.ExpForNextLevel;
        ProgressToNext.Value = MathUtils.IsEquals(copies, 0, Accuracy) ? 0 : saveData.CollectedExpValue.Value / copies;
    }

    private void ApplyLevel()
    {
        UpgradeValue.Value = CurrentUpgradeCurve.Evaluate(Progression.CurrentLevel);
        OnConditionRefresh?.Invoke();
        RefreshUpgradeAvailable();
    }

    private void RefreshUpgradeAvailable() => UpgradeAvailable.Value =
        !Progression.IsMax && CanUpgradeByProgress && saveData.IsPurchased.Value
        && CanPay(UpgradeValue.Value);

    private void RefreshNotification() => IsNotification.Value = UpgradeAvailable.Value && !saveData.IsNew.Value;
}
