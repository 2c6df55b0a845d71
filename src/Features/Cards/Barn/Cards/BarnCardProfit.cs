using Farmstead.Core;
using Farmstead.Economy;

namespace Farmstead.Cards;

/// <summary>What a card adds to one number of the economy, from some level on.</summary>
public sealed class BarnCardProfit
{
    public BarnCardProfit(BarnCardProfitInfo info, BarnCardEntity entity)
    {
        (Info, Entity) = (info, entity);
        if (!ProfitService.Instance.GetLevelProfitImpl(info.Config, out var profit))
            throw new InvalidOperationException(
                $"{entity.Reward.FileName} adds to {info.Config.Name}, which is no number of the economy.");
        Profit = profit;
        ValueByLevelCurve = info.ValuesProgression.CalculateExpForLvl;
        entity.Progression.OnCurrentLevelChanged += _ => RefreshMain();
        entity.Manager.Hear(entity.SaveData.IsPurchased, RefreshMain);
        RefreshMain();
        entity.Manager.Hear(IsOpened, RefreshProfit);
        entity.Manager.Hear(CurrentProfitValue, RefreshProfit);
        RefreshProfit();
    }

    public BarnCardProfitInfo Info { get; }

    public BarnCardEntity Entity { get; }

    public LevelProfitImpl Profit { get; }

    /// <summary>Whether the card has the level from which on this profit counts.</summary>
    public ChangeableValue<bool> IsOpened { get; } = new();

    public ChangeableValue<float> CurrentProfitValue { get; } = new();

    /// <summary>The card's level from which on this profit counts, from 0; below 0 it begins with the card.</summary>
    public int TargetLevelReal => Info.TargetLevel - 1;

    public Curve ValueByLevelCurve { get; }

    public string ProfitKey => Entity.Reward.Id;

    public int CurrentLevel => Entity.Progression.CurrentLevel;

    /// <summary>What the card adds on a level; on a level before the addition begins, what it will begin with.</summary>
    public float ValueForLevel(int level) => ValueByLevelCurve.Evaluate(Math.Max(level, TargetLevelReal));

    private void RefreshMain()
    {
        CurrentProfitValue.Value = ValueForLevel(CurrentLevel);
        IsOpened.Value = Entity.SaveData.IsPurchased.Value && CurrentLevel >= TargetLevelReal;
    }

    private void RefreshProfit()
    {
        if (IsOpened.Value) Profit.WriteValue(ProfitKey, BarnCardsManager.Key, CurrentProfitValue.Value);
        else Profit.RemoveValue(ProfitKey, BarnCardsManager.Key);
    }
}
