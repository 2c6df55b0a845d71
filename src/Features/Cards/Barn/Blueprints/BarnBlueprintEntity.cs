using Farmstead.Core;
using Farmstead.Money;
using Farmstead.Rewards;
using Farmstead.Ui;

namespace Farmstead.Cards;

/// <summary>A recipe of the barn as it is now. Each use takes one copy of the recipe.</summary>
public sealed class BarnBlueprintEntity(BarnBlueprintReward reward, BarnBlueprintSave save, BarnCardsManager manager)
{
    public BarnBlueprintReward Reward => reward;

    public BarnBlueprintSave Save => save;

    /// <summary>The card that the recipe makes.</summary>
    public BarnCardEntity TargetCard { get; } = manager.GetEntity(reward.Reward);

    /// <summary>The cards that the recipe takes.</summary>
    public List<MergeEntity> MergeCards { get; } = [];

    /// <summary>Whether the card that it makes cannot get any better, and no other recipe lacks copies of it.</summary>
    public bool IsDone => TargetCard.Progression.IsMax && !manager.FindRecipesInNeed(TargetCard).Any();

    /// <summary>Whether the player has it and all cards that it takes, and its result would be of use.</summary>
    public ChangeableValue<bool> CanCreate { get; } = new();

    public ChangeableValue<bool> IsNotification { get; } = new();

    /// <summary>Whether the player has just got its first copy, and was not shown it yet.</summary>
    public bool IsFirstDrop { get; set; }

    /// <summary>Follows what the recipe depends on, until the barn ends.</summary>
    public void Initialize()
    {
        foreach (var merge in reward.Merges)
        {
            var card = new MergeEntity(merge.Count, manager.GetEntity(merge.Card));
            MergeCards.Add(card);
            manager.Hear(card.IsUpgradeAvailable, RefreshCanCreate);
        }
        manager.Hear(TargetCard.SaveData.CurrentExpValue, RefreshCanCreate);
        manager.Hear(TargetCard.SaveData.CollectedExpValue, RefreshCanCreate);
        manager.Hear(save.IsNew, RefreshNotification);
        manager.Hear(CanCreate, RefreshNotification);
        manager.Follow(save.Count, RefreshCanCreate);
        manager.Follow(save.Count, count => save.IsFound.Value |= count > 0);
        RefreshNotification();
    }

    /// <summary>How many copies of this card each use takes.</summary>
    public int CopiesOf(BarnCardEntity card) =>
        MergeCards.Where(taken => taken.TargetCard == card).Sum(static taken => taken.TargetCount);

    /// <summary>Takes some away when there are fewer than none.</summary>
    public void AddCollected(int count, ResourceChangeInfo changeInfo)
    {
        var old = save.Count.Value;
        save.Count.Value = Math.Max(0, old + count);
        if (old == 0) IsFirstDrop = save.IsNew.Value = true;
        manager.Reports.SendBlueprintGet(this, count, changeInfo);
    }

    /// <summary>Whoever calls this has checked that it can be used.</summary>
    public void CreateBlueprint(ResourceChangeInfo changeInfo)
    {
        manager.AddCard(new BarnCardCollectData(1, reward.Reward), changeInfo);
        foreach (var merge in MergeCards)
            manager.RemoveCard(new BarnCardCollectData(merge.TargetCount, merge.TargetCard.Reward), changeInfo);
        manager.RemoveBlueprint(new BlueprintCollectData(1, reward), changeInfo);
    }

    /// <summary>The card that the recipe still takes, if that is the only one and the player can find it.</summary>
    public NearlyWhole? FindNearlyWhole()
    {
        if (save.Count.Value == 0 || IsDone || MergeCards.Count(static card => !card.IsUpgradeAvailable.Value) != 1) return null;
        var missing = MergeCards.Find(static card => !card.IsUpgradeAvailable.Value)!;
        var part = new CommonRewardEntity(missing.TargetCard.Reward, missing.TargetCount - missing.UsableCount);
        return FirstFinds.CountPlacesTo(part.Reward) > 0 ? null
            : new NearlyWhole(part, MergeCards.Sum(static card => card.UsableCount), MergeCards.Sum(static card => card.TargetCount));
    }

    public void ShowPopup(BarnBlueprintPopupShowInfo? info = null)
    {
        info ??= new BarnBlueprintPopupShowInfo();
        info.BlueprintData = this;
        save.IsNew.Value = false;
        ScreensManager.Instance.ShowPopup<BarnBlueprintPopup>(info);
    }

    public void ShowCreatePopup() =>
        ScreensManager.Instance.ShowPopup<CreateBarnBlueprintPopup>(new CreateBarnBlueprintPopupShowInfo { Blueprint = this });

    private void RefreshCanCreate()
    {
        CanCreate.Value = save.Count.Value > 0 && !IsDone && MergeCards.TrueForAll(static card => card.IsUpgradeAvailable.Value);
        // Recipes that make what this one takes may be of use again, or no longer.
        foreach (var maker in manager.Blueprints.Values.Where(maker => CopiesOf(maker.TargetCard) > 0)) maker.RefreshCanCreate();
    }

    private void RefreshNotification() => IsNotification.Value = CanCreate.Value && !save.IsNew.Value;
}

/// <summary>One of the cards that a recipe takes.</summary>
public sealed class MergeEntity
{
    public MergeEntity(int targetCount, BarnCardEntity targetCard)
    {
        (TargetCount, TargetCard) = (targetCount, targetCard);
        targetCard.Manager.Follow(
            CurrentProgress, copies => IsUpgradeAvailable.Value = MathUtils.RoundToInt(copies) >= targetCount);
    }

    public int TargetCount { get; }

    public BarnCardEntity TargetCard { get; }

    /// <summary>The copies that no upgrade has taken yet.</summary>
    public ChangeableValue<float> CurrentProgress => TargetCard.SaveData.CollectedExpValue;

    /// <summary>How many copies the recipe can take.</summary>
    public int UsableCount => Math.Min(MathUtils.RoundToInt(CurrentProgress.Value), TargetCount);

    /// <summary>Whether there are enough copies for the recipe.</summary>
    public ChangeableValue<bool> IsUpgradeAvailable { get; } = new();
}
