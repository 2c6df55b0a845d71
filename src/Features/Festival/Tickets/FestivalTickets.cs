using Farmstead.Core;
using Farmstead.Economy;
using Farmstead.Money;
using Farmstead.Rewards;
using Farmstead.Saving;

namespace Farmstead.Festival;

/// <summary>Gives a festival its own kind of tickets.</summary>
public sealed class TicketEntityConfigExt : FestivalEntityConfigExt, ICreatableFestivalConfigExt
{
    [Authored] public CurrencyDataConfig DataConfig { get; private set; } = null!;

    public FestivalEntityExt CreateEntityExt => new TicketEntityExt(this);
}

/// <summary>Keeps the player's tickets for the festival.</summary>
public sealed class TicketEntityExt(TicketEntityConfigExt configExt) : FestivalEntityExt
{
    public TicketEntityConfigExt ConfigExt => configExt;

    public FestivalTicketHandler Handler { get; private set; } = null!;

    /// <summary>The reward that is one ticket for the festival.</summary>
    public RewardSO DefaultReward => configExt.DataConfig.DefaultReward
        ?? throw new InvalidOperationException($"{configExt.DataConfig.Name} has no defaultReward.");

    protected override void CreateImpl() =>
        Handler = new FestivalTicketHandler(this, Entity.Manager.SaveData.TicketSaves.ExtractValue(Entity.Id));
}

/// <summary>Keeps one festival's tickets.</summary>
public sealed class FestivalTicketHandler(TicketEntityExt ticketEntityExt, TicketSaveData saveData)
    : RuntimeCurrencyHandler(saveData, ticketEntityExt.ConfigExt.DataConfig), IPassingHandler
{
    private const string ChangeEvent = "festival_ticket_change";

    private readonly TicketChangeAnalyticsSender _gains = new();

    public TicketEntityExt TicketEntityExt => ticketEntityExt;

    /// <summary>Whether the player has ever had a ticket for this festival.</summary>
    public ChangeableValue<bool> IsKnown { get; } = new(saveData.IsKnown);

    /// <summary>Tells the statistics of all festival tickets that were gained in a frame.</summary>
    public void SendAnalyticsChangeBatched(TicketChangeAnalyticsSender.Data data) =>
        ReportChange(ChangeEvent, data.Delta, data.ChangeInfo);

    protected override void ChangeBalanceImpl(double delta, double newValue, ResourceChangeInfo changeInfo)
    {
        IsKnown.Value = saveData.IsKnown |= delta > 0;
        StovanicSave.Instance.SaveSoon();
        if (delta < 0) ReportChange(ChangeEvent, delta, changeInfo);
        else _gains.Enqueue(new TicketChangeAnalyticsSender.Data(this, delta, changeInfo));
    }

    protected override void SendChangeAnalyticsImpl(Dictionary<string, object> eventParams) =>
        eventParams["festival_name"] = AnalyticsName;
}

/// <summary>Collects gains of tickets, which often come one by one, for the statistics.</summary>
public sealed class TicketChangeAnalyticsSender : BatchedAnalyticsSender<TicketChangeAnalyticsSender.Data>
{
    protected override string GetKey(Data data) => BuildChangeInfoKey(data.Handler.AnalyticsName, data.ChangeInfo);

    protected override Data Merge(Data existing, Data incoming) => existing with { Delta = existing.Delta + incoming.Delta };

    protected override void Send(Data data) => data.Handler.SendAnalyticsChangeBatched(data);

    public readonly record struct Data(FestivalTicketHandler Handler, double Delta, ResourceChangeInfo ChangeInfo);
}

/// <summary>A reward that is tickets for one festival.</summary>
public sealed class FestivalTicketReward : CurrencyRewardSO<FestivalTicketHandler>
{
    [Authored] public FestivalEntityConfig EntityConfig { get; private set; } = null!;

    public override string RewardType => RewardTypes.FestivalTicket;

    public override string AnalyticsName => EntityConfig.AnalyticsName;

    public override FestivalTicketHandler Handler => EntityConfig.Entity.Exts.GetExt<TicketEntityExt>()?.Handler
        ?? throw new InvalidOperationException($"{EntityConfig.Name} has no tickets.");
}

/// <summary>A price that is paid with the tickets of one festival.</summary>
public sealed class FestivalTicketSpend : SpendSettingsBase
{
    [Authored] public FestivalTicketReward Reward { get; private set; } = null!;

    protected override ISpendImplementation DefaultImplementation => Reward.Handler;
}

/// <summary>A condition that holds once the player has had a ticket for the festival.</summary>
public sealed class KnownTicketCondition : OneCommonConditionBase
{
    [Authored] private FestivalTicketReward _ticket = null!;

    public override IConditionController ConditionController => _ticket.Handler.IsKnown;

    protected override bool IsSuccessImpl => _ticket.Handler.IsKnown.Value;
}
