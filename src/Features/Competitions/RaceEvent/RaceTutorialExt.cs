using Farmstead.Core;
using Farmstead.Levels;

namespace Farmstead.Competitions;

/// <summary>Leads to the first race.</summary>
public sealed class RaceTutorialExt : FirstGiftTutorialExt<RaceUiButton, RaceWelcomePopup>
{
    protected override bool HasGift => RegularCompetitionManager.Instance.Entity.Value is { State: WelcomeState };

    /// <summary>Each kind of race has a window of its own in which one joins.</summary>
    protected override void SubscribeShowed()
    {
        base.SubscribeShowed();
        if (RegularCompetitionManager.Instance.Entity.Value is { } race)
            this.Hear(race.StatesController.CurrentState, CalculateStep);
    }

    protected override Component? FindGift(RaceWelcomePopup popup) => popup.JoinButton;
}
