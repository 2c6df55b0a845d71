using Farmstead.Core;
using Farmstead.Levels;

namespace Farmstead.Competitions;

/// <summary>Leads a new player to the first race.</summary>
public sealed class RaceTutorialExt : FirstGiftTutorialExt<RaceUiButton, RaceWelcomePopup>
{
    protected override bool HasGift => RegularCompetitionManager.Instance.Entity.Value is { State: WelcomeState };

    /// <summary>Listens for the window in which one joins a race: each kind of race has its own.</summary>
    protected override void SubscribeShowed()
    {
        base.SubscribeShowed();
        if (RegularCompetitionManager.Instance.Entity.Value is { } race)
            this.Hear(race.StatesController.CurrentState, CalculateStep);
    }

    protected override Component? FindGift(RaceWelcomePopup popup) => popup.JoinButton;
}
