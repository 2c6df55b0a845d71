using System.Diagnostics.CodeAnalysis;
using Farmstead.Core;
using Farmstead.Money;
using Farmstead.Skins;

namespace Farmstead.Rewards;

/// <summary>What lies in the boxes of the chest room, and how many of them a visit opens.</summary>
public sealed class ChestRoomSettings : ConfigAsset, ISelfChecking
{
    [Authored] private List<ChestRoomSettingsExt> _exts = [];

    /// <summary>The rewards that lie in all boxes but one.</summary>
    [Authored(Needed = true)] public List<CommonRewardEntity> DefaultRewards { get; private set; } = [];

    /// <summary>Rewards of which one is the best prize while the player lacks any.</summary>
    [Authored] public List<CommonRewardEntity> PriorityRewards { get; private set; } = [];

    /// <summary>Rewards of which one becomes the best prize when the player has all the others.</summary>
    [Authored] public List<CommonRewardEntity> InfinityRewards { get; private set; } = [];

    /// <summary>Whether a visit takes all keys, not only those that it costs.</summary>
    [Authored] public bool ShouldSpendAllCurrency { get; private set; } = true;

    /// <summary>How many keys a visit costs.</summary>
    [Authored] public int CurrencyForOpenRoom { get; private set; } = 3;

    /// <summary>How many boxes the player may open at first.</summary>
    [Authored] public int StartOpenSlotsCount { get; private set; } = 3;

    /// <summary>How many boxes the player may open in each further attempt.</summary>
    [Authored(Needed = true)] public int OpenSlotsCountPerAttempt { get; private set; } = 3;

    /// <summary>How many further attempts the player may add after the first boxes.</summary>
    [Authored] public int UnlockAttempts { get; private set; } = 2;

    /// <summary>The first attempt that may hold the best prize, counted from 0.</summary>
    [Authored] public int BestRewardAttemptIndexMin { get; private set; } = 2;

    /// <summary>The picture of a closed box; left out, boxes look as their template says.</summary>
    [Authored] public Sprite? ClosedElementSprite { get; private set; }

    /// <summary>Whether no advert's strip is shown at the edge of the screen during a visit.</summary>
    [Authored] public bool ShouldControlBanner { get; private set; }

    /// <summary>How many boxes a visit opens with all attempts that can be added.</summary>
    public int MostSlotsCount => StartOpenSlotsCount + UnlockAttempts * OpenSlotsCountPerAttempt;

    public IReadOnlyList<ChestRoomSettingsExt> Exts => _exts;

    public bool TryGetExt<T>([NotNullWhen(true)] out T? ext) where T : class => _exts.TryGetTElement(out ext);

    public IEnumerable<string> FindMistakes()
    {
        if (BestRewardAttemptIndexMin > UnlockAttempts)
            yield return $"\"bestRewardAttemptIndexMin\" is {BestRewardAttemptIndexMin}, but the last attempt is {UnlockAttempts}: there would be no best prize.";
        if (StartOpenSlotsCount < CurrencyForOpenRoom)
            yield return $"A visit costs {CurrencyForOpenRoom} keys, but opens only {StartOpenSlotsCount} boxes: the other keys would be lost.";
    }

    /// <summary>Draws what lies in the boxes of one attempt in the chest room.</summary>
    /// <param name="withBest">The best prize lies there, too, if there is any.</param>
    public ChestRoomRewardsReturnData GetRewards(bool withBest, int count)
    {
        var best = withBest && count > 0 ? GetBestReward() : null;
        var rewards = new List<CommonRewardEntity>();
        if (best is not null) rewards.Add(best);
        while (rewards.Count < count && DefaultRewards.GetRandomElement() is { } reward)
            rewards.Add(LocalUtils.CreateLocalReward(reward));
        return new ChestRoomRewardsReturnData(rewards, best);
    }

    private CommonRewardEntity? GetBestReward()
    {
        var wanted = PriorityRewards.FindAll(static reward => SkinUtils.IsMissing(reward.Reward));
        var possible = wanted.Count > 0 ? wanted : InfinityRewards;
        return possible.GetRandomElement() is { } best ? new CommonRewardEntity(best) : null;
    }
}

/// <summary>What lies in the boxes of one attempt.</summary>
public readonly record struct ChestRoomRewardsReturnData(List<CommonRewardEntity> Rewards, CommonRewardEntity? BestReward);

/// <summary>Adds behaviour to the chest room.</summary>
public abstract class ChestRoomSettingsExt;

/// <summary>Brings a part of the chest room that works as long as the game runs.</summary>
public interface ICreateEntityExt
{
    ChestRoomEntityExt CreateEntity { get; }
}

/// <summary>Lets Robin wear clothes at once that the player finds in the boxes.</summary>
public sealed class CollectSkinSettingsExt : ChestRoomSettingsExt, ICreateEntityExt
{
    public ChestRoomEntityExt CreateEntity => new CollectSkinEntityExt();
}

/// <summary>What a further attempt costs.</summary>
public sealed class AddKeysInScreenSettingsExt : ChestRoomSettingsExt
{
    [Authored] public MultiButtonStateInfo StateInfo { get; private set; } = new AdMultiStateInfo();
}
