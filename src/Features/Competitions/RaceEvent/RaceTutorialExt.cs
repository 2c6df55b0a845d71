using Farmstead.Levels;

namespace Farmstead.Competitions;

/// <summary>Leads to the first race.</summary>
public sealed class RaceTutorialExt : FirstGiftTutorialExt<RaceUiButton, RaceWelcomePopup>
{
    protected override bool HasGift => RegularCompetitionManager.Instance.Entity.Value is { State: WelcomeState };

    protected override Component? FindGift(RaceWelcomePopup popup) => popup.JoinButton;
}
