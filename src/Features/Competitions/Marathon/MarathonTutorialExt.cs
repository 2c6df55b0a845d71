using Farmstead.Core;
using Farmstead.Levels;
using Farmstead.Ui;

namespace Farmstead.Competitions;

/// <summary>Leads a player who has never been at a marathon to the one that is there.</summary>
public sealed class MarathonTutorialExt : FirstGiftTutorialExt<MarathonUiButton, EntityPopup>
{
    protected override bool HasGift => Marathon is { State.Value: MarathonEntityState.Active };

    protected override bool IsAtPlace => Manager.State.Value == MarathonState.Popup;

    private static MissionsMarathonManager Manager => MissionsMarathonManager.Instance;

    private static MarathonEntity? Marathon => Manager.Entity.Value;

    protected override void PreInitializeActiveTutorial()
    {
        // The farm has earned something while the player was at an earlier marathon.
        if (Manager.SaveData.FarmIncome > 0) CompleteTutorial(shouldHide: true);
    }

    protected override void SubscribeShowed()
    {
        base.SubscribeShowed();
        // Whoever is led there, or does not want to be, needs no news of it.
        Marathon!.SaveData.WasAnnounced = true;
        this.Hear(FindPopup().JoinButton, CompleteAndHide);
    }

    /// <summary>Finds the window of the present marathon, for each has its own.</summary>
    protected override EntityPopup FindPopup() => ScreensManager.Instance.GetScreen<EntityPopup>(Marathon!.Config.WelcomePopup)!;

    protected override Component? FindGift(EntityPopup popup) => popup.JoinButton;
}
