using System.Diagnostics.CodeAnalysis;
using Farmstead.Core;
using Farmstead.Money;
using Farmstead.Rewards;

namespace Farmstead.Festival;

/// <summary>
/// A pack of festival tickets of which the player does not know yet for which festivals they are. Its amount is their number.
/// </summary>
public sealed class TicketPackReward : RewardSO
{
    /// <summary>The way in which a ticket is drawn from a pack of festival tickets.</summary>
    [Authored] public TicketPackRewardUnpackImpl UnpackImpl { get; private set; } = new RandomUnpackImpl();

    [Authored] public List<TicketPackRewardConfigExt> Exts { get; private set; } = [];

    /// <summary>The name of this kind of reward: the same as that of the barn's cards, which come in packs as well.</summary>
    public override string RewardType => RewardTypes.BarnCard;

    public override IHandler BaseHandler => TicketPackHandler.Instance;

    public override bool ActsAtOnce => true;

    public CommonRewardEntity Unpack => UnpackImpl.Unpack;

    public T? GetExt<T>() where T : class => Exts.GetTElement<T>();

    public bool TryGetExt<T>([NotNullWhen(true)] out T? ext) where T : class => Exts.TryGetTElement(out ext);

    protected override void CollectValueImpl(double value, ResourceChangeInfo changeInfo)
    {
        for (var count = MathUtils.RoundToInt(value); count > 0; count--)
            TicketPackHandler.Instance.AddResource(this, changeInfo);
    }

    protected override void UnCollectValueImpl(double value, ResourceChangeInfo changeInfo) { }
}

public abstract class TicketPackRewardUnpackImpl
{
    /// <summary>One festival ticket, drawn anew at each reading.</summary>
    public abstract CommonRewardEntity Unpack { get; }
}

/// <summary>Draws tickets for all festivals alike: any festival is as likely as another.</summary>
public sealed class RandomUnpackImpl : TicketPackRewardUnpackImpl
{
    public override CommonRewardEntity Unpack => new(FestivalManager.Instance.GetRandomTicket(), 1);
}

/// <summary>A rule for a kind of ticket packs, such as that they open by themselves.</summary>
public abstract class TicketPackRewardConfigExt;

/// <summary>Lets packs of festival tickets open by themselves, without a press.</summary>
public sealed class AutoOpenPackConfigExt : TicketPackRewardConfigExt;

/// <summary>Opens all packs of tickets at once when the player gets one.</summary>
public sealed class ShowRewardPopupConfigExt : TicketPackRewardConfigExt
{
    /// <summary>The popup in which the tickets are opened; left out, it is chosen by their number.</summary>
    [Authored, ResourceLink(typeof(RewardChestUiController))] public ResourceAssetLink TicketPacksPopupAsset { get; private set; } = new();
}

/// <summary>Decides for which festivals the tickets of several packs are.</summary>
public interface IConditionalTicketPackUnpack
{
    /// <summary>Adds single festival tickets to the list.</summary>
    void ConditionalUnpack(int count, TicketPackReward reward, List<CommonRewardEntity> targetList);
}

/// <summary>Unpacks tickets for several festivals.</summary>
public sealed class MinMaxConditionalTicketPackUnpack : TicketPackRewardConfigExt, IConditionalTicketPackUnpack
{
    /// <summary>The least number of festivals for which there are tickets in a pack, as far as there are enough.</summary>
    [Authored] private int _minTypes = 2;

    /// <summary>
    /// The least number of tickets in a pack that are for the same festival, as long as enough are left for the other
    /// festivals.
    /// </summary>
    [Authored] private int _minFirstTypeCount;

    public void ConditionalUnpack(int count, TicketPackReward reward, List<CommonRewardEntity> targetList)
    {
        var tickets = new List<CommonRewardEntity>();
        var kinds = Math.Min(_minTypes, FestivalManager.Instance.AllTickets.Count);
        var first = Math.Min(_minFirstTypeCount, count - Math.Max(0, kinds - 1));
        if (first > 0) Add(tickets, reward.Unpack.Reward, first);
        for (var used = first > 0 ? 1 : 0; used < kinds && tickets.Count < count; used++)
            tickets.Add(DrawNewKind(reward, tickets));
        while (tickets.Count < count) tickets.Add(reward.Unpack);
        ListUtills.Shuffle(tickets);
        targetList.AddRange(tickets);
    }

    internal static void Add(List<CommonRewardEntity> tickets, RewardSO kind, int count)
    {
        for (; count > 0; count--) tickets.Add(new CommonRewardEntity(kind, 1));
    }

    private static CommonRewardEntity DrawNewKind(TicketPackReward pack, List<CommonRewardEntity> tickets)
    {
        var drawn = pack.Unpack;
        if (!tickets.Exists(ticket => ticket.Reward == drawn.Reward)) return drawn;
        var missing =
            FestivalManager.Instance.AllTickets.FirstOrDefault(kind => !tickets.Exists(ticket => ticket.Reward == kind));
        return missing is null ? drawn : new CommonRewardEntity(missing, 1);
    }
}

/// <summary>Unpacks several tickets for the same festival at a time, so that it can be started with them.</summary>
public sealed class MultiplyConditionalUnpack : TicketPackRewardConfigExt, IConditionalTicketPackUnpack, ISelfChecking
{
    [Authored(Needed = true)] private int _multiply = 10;

    public void ConditionalUnpack(int count, TicketPackReward reward, List<CommonRewardEntity> targetList)
    {
        var kinds = FestivalManager.Instance.TicketsThatStart(_multiply);
        if (TicketPackHandler.Instance.Wish is { } wish && kinds.Contains(wish)) kinds = [wish];
        for (; count >= _multiply; count -= _multiply)
            MinMaxConditionalTicketPackUnpack.Add(targetList, kinds.GetRandomElement() ?? reward.Unpack.Reward, _multiply);
        for (; count > 0; count--) targetList.Add(reward.Unpack);
    }

    public IEnumerable<string> FindMistakes()
    {
        if (_multiply < 1) yield return "\"multiply\" is at least 1.";
    }
}
