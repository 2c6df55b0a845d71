using Farmstead.Core;
using Farmstead.Ui;

namespace Farmstead.Competitions;

/// <summary>Invites the player to a race event, and brings them into its first stage.</summary>
public sealed class RaceWelcomePopup : PopupBase
{
    [Authored] public Button JoinButton { get; private set; } = null!;

    protected override void ShowImpl() => this.Hear(JoinButton, Join);

    private void Join()
    {
        var entity = RegularCompetitionManager.Instance.Entity.Value!;
        ClosePopup();
        entity.GoNextStage();
        entity.TryShowCurrentPopup();
    }
}
