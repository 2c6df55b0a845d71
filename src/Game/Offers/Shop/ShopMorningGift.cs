/*
 * Offers the chest tab's repeated gifts that have a mark and can be brought, then completes their
 * reward states; Look and Take each run the filter anew.
 */
using Farmstead.Core;
using Farmstead.Money;
using Farmstead.Rewards;

namespace Farmstead.Offers;

/// <summary>The gifts that the shop gives away again and again. Their chests are opened there.</summary>
public sealed class ShopMorningGift : MorningGift
{
    private static IEnumerable<CycleRewardEntity> Free => ShopManager.Instance.ChestSection.Entities.Exts
        .OfType<CycleRewardSectionEntity>().Select(static section => section.CycleRewardEntity)
        .Where(static cycle => cycle.IsNotification.Value && cycle.TryGetExt<SpecificRewardSectionEntity>(out var gift)
            && CanBring(gift.Rewards.Rewards));

    public override IEnumerable<CommonRewardEntity> Look(IFollower reader)
    {
        foreach (var cycle in Free)
        {
            cycle.TryGetExt<SpecificRewardSectionEntity>(out var gift);
            // Runs only as the caller enumerates: a gift that is never reached is not held.
            gift!.Rewards.HoldFor(reader);
            foreach (var reward in gift.Rewards.Rewards) yield return reward;
        }
    }

    public override void Take(ResourceChangeInfo change)
    {
        // The array fixes the choice before the first state completes, as the lazy filter reads
        // marks that may change meanwhile. A cycle in another state is skipped.
        foreach (var cycle in Free.ToArray()) (cycle.StatesController.CurrentState.Value as RewardState)?.CompleteState(change);
    }
}
