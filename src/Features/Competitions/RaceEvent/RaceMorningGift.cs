/*
 * Offers the prize of the current race event while that event is in its result state. Each member
 * looks the event up anew, so nothing is kept here between Look and Take.
 */
using Farmstead.Core;
using Farmstead.Money;
using Farmstead.Rewards;

namespace Farmstead.Competitions;

/// <summary>The player's prize in a race that is over, under the name of their place.</summary>
public sealed class RaceMorningGift : MorningGift
{
    public override bool ComesByItself => true;

    public override string Name => Place?.ViewInfo.Name ?? base.Name;

    public override Sprite Picture => Place?.ViewInfo.Sprite ?? base.Picture;

    private static RegularEntity? Event => RegularCompetitionManager.Instance.Entity.Value;

    private static ShowResultState? Result => Event?.State as ShowResultState;

    private static PlaceInfo? Place => Event?.Competition.Value?.Player.CurrentPlace.Value;

    public override IEnumerable<CommonRewardEntity> Look(IFollower reader)
    {
        if (Result is not { Prize: var prize } result) return [];
        // Held before CanBring is asked, so the hold is made even when the list comes back empty.
        result.Entity.HoldPrize(prize, reader);
        return CanBring(prize.Rewards) ? prize.Rewards : [];
    }

    /// <summary>
    /// Does nothing once the event has left its result state.
    /// </summary>
    public override void Take(ResourceChangeInfo change) => Result?.Collect(change);
}
