/*
 * Adds the festival's configured bonuses to the level's profits while the festival is active. The
 * entity part makes one FestivalEntityProfit for each configured bonus that ProfitService can
 * resolve, and that object writes or removes its value as the festival's IsActive changes.
 * Disposing the entity part takes the values out again.
 */
using Farmstead.Core;
using Farmstead.Economy;

namespace Farmstead.Festival;

/// <summary>The bonuses, such as more income, that the festival brings while it runs.</summary>
public sealed class ProfitsEntityConfigExt : FestivalEntityConfigExt, ICreatableFestivalConfigExt
{
    /// <summary>The icon beside each profit of the festival.</summary>
    [Authored] public Sprite? ProfitsIcon { get; private set; }

    [Authored(Needed = true)] public List<ItemProfitInfo> Profits { get; private set; } = [];

    public FestivalEntityExt CreateEntityExt => new ProfitsEntityExt(this);
}

public sealed class ProfitsEntityExt(ProfitsEntityConfigExt configExt) : FestivalEntityExt
{
    private readonly List<FestivalEntityProfit> _profits = [];

    public ProfitsEntityConfigExt ConfigExt => configExt;

    public IReadOnlyList<FestivalEntityProfit> Profits => _profits;

    protected override void InitializeImpl()
    {
        // A bonus whose config yields no profit here is left out without an error.
        foreach (var info in configExt.Profits)
            if (ProfitService.Instance.GetLevelProfitImpl(info.Config, out var profit))
                _profits.Add(new FestivalEntityProfit(Entity, info, profit));
    }

    protected override void DisposeImpl()
    {
        foreach (var profit in _profits) profit.Dispose();
        _profits.Clear();
    }
}

/// <summary>One bonus, which is there while the festival runs.</summary>
public sealed class FestivalEntityProfit : IFollower
{
    public FestivalEntityProfit(FestivalEntity entity, ItemProfitInfo info, LevelProfitImpl profit)
    {
        (Entity, Info, Profit) = (entity, info, profit);
        this.Follow(entity.ActivateExt.IsActive, RefreshProfit);
    }

    public FestivalEntity Entity { get; }

    public ItemProfitInfo Info { get; }

    public LevelProfitImpl Profit { get; }

    /// <summary>
    /// FarewellEntityExt looks up the festival's share of the income by the same Entity.Id, so both
    /// have to use one key.
    /// </summary>
    public string ProfitKey => Entity.Id;

    public void Dispose()
    {
        // Following stops first, so that no later change of IsActive can write the value back
        // after it is removed.
        this.StopFollowing();
        Profit.RemoveValue(ProfitKey, FestivalManager.Key);
    }

    private void RefreshProfit(bool isActive)
    {
        if (isActive) Profit.WritePassingValue(ProfitKey, FestivalManager.Key, Info.Value);
        else Profit.RemoveValue(ProfitKey, FestivalManager.Key);
    }
}
