using Farmstead.Core;
using Farmstead.Money;
using Farmstead.Rewards;

namespace Farmstead.Festival;

// Says what becomes of packs of festival tickets within lists of rewards.

public abstract class TicketPackListExtBase : CommonRewardsListExt
{
    public override void AddReward(CommonRewardListEntity entity)
    {
        if (entity.Reward.Reward is TicketPackReward pack) AddTicketRewardImpl(entity, pack);
    }

    public override void RemoveReward(CommonRewardListEntity entity)
    {
        if (entity.Reward.Reward is TicketPackReward pack) RemoveTicketRewardImpl(entity, pack);
    }

    protected virtual void AddTicketRewardImpl(CommonRewardListEntity entity, TicketPackReward pack) { }

    protected virtual void RemoveTicketRewardImpl(CommonRewardListEntity entity, TicketPackReward pack) { }
}

/// <summary>Leaves the packs of tickets in a chest as they are: the player opens them.</summary>
public sealed class TicketPackChestListExt : TicketPackListExtBase;

/// <summary>Gives the player festival tickets themselves, in place of the packs that hold them.</summary>
public sealed class TicketPackUnpackListExt : TicketPackListExtBase
{
    private readonly Dictionary<CommonRewardListEntity, OpenPack> _packs = [];

    protected override void AddTicketRewardImpl(CommonRewardListEntity entity, TicketPackReward pack) =>
        _packs[entity] = new OpenPack(entity.Reward, pack);

    protected override void RemoveTicketRewardImpl(CommonRewardListEntity entity, TicketPackReward pack)
    {
        if (_packs.Remove(entity, out var open)) open.Close();
    }

    /// <summary>
    /// A pack of tickets that was opened. It flies and is collected in place of the pack. Whichever of both comes first draws
    /// the tickets, and the other takes the same: what flies is what the player gets.
    /// </summary>
    private sealed class OpenPack
    {
        private readonly CommonRewardEntity _reward;
        private readonly TicketPackReward _pack;
        private readonly RewardEntityExt[] _vetoes = [new SkipCollectRewardEntityExt(), new SkipAnimationRewardsEntityExt()];
        private List<CommonRewardEntity>? _shown;
        private List<CommonRewardEntity>? _collected;

        public OpenPack(CommonRewardEntity reward, TicketPackReward pack)
        {
            (_reward, _pack) = (reward, pack);
            reward.Exts!.AddExts(_vetoes);
            reward.OnStartTryPlayAnimation += Show;
            reward.OnStartCollect += Collect;
        }

        public void Close()
        {
            _reward.Exts!.RemoveExts(_vetoes);
            _reward.OnStartTryPlayAnimation -= Show;
            _reward.OnStartCollect -= Collect;
        }

        private void Show(RewardAnimationInfo animationInfo, CurrencyAnimationSpawnInfo spawnInfo)
        {
            var tickets = EnsureUnpackedTickets(_collected);
            // When the flight of the tickets also gives them to the player, nothing is left to collect afterwards.
            _shown = _collected is null && animationInfo.CollectType == RewardCollectType.None ? tickets : null;
            _collected = null;
            foreach (var ticket in tickets) ticket.TryPlayAnimation(animationInfo, spawnInfo);
        }

        private void Collect(ResourceChangeInfo changeInfo)
        {
            var tickets = EnsureUnpackedTickets(_shown);
            _collected = _shown is null ? tickets : null;
            _shown = null;
            foreach (var ticket in tickets) ticket.Collect(changeInfo);
        }

        /// <param name="known">The tickets that were drawn already, if any.</param>
        private List<CommonRewardEntity> EnsureUnpackedTickets(List<CommonRewardEntity>? known)
        {
            if (known is not null) return known;
            var tickets = new List<CommonRewardEntity>();
            TicketPackHandler.Instance.Unpack(_pack, MathUtils.RoundToInt(_reward.Value), tickets);
            return ResourceUtils.UniqueRewardsList(tickets);
        }
    }
}

/// <summary>Decides what becomes of packs of tickets in the lists of rewards that are made by a recipe.</summary>
public abstract class TicketPackRewardsCreatorExt : RewardsListCreatorExt
{
    protected abstract TicketPackListExtBase CreateExt { get; }

    protected override void ApplyRewardsImpl(CommonRewardsList rewards)
    {
        rewards.Exts.RemoveExt(rewards.Exts.GetExt<TicketPackListExtBase>());
        rewards.Exts.AddExt(CreateExt);
    }
}

public sealed class TicketPackUnpackRewardsCreator : TicketPackRewardsCreatorExt
{
    protected override TicketPackListExtBase CreateExt => new TicketPackUnpackListExt();
}

public sealed class TicketPackChestRewardsCreator : TicketPackRewardsCreatorExt
{
    protected override TicketPackListExtBase CreateExt => new TicketPackChestListExt();
}
