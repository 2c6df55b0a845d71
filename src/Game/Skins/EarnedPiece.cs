using Farmstead.Levels;
using Farmstead.Money;
using Farmstead.Rewards;
using Farmstead.Start;
using Farmstead.Tasks;
using Farmstead.Ui;

namespace Farmstead.Skins;

/// <summary>A deed for which the player gets a piece of clothing. It rests while the player has the piece.</summary>
public sealed class EarnedPiece(ISkinReward reward, FilledProgressSkinConfigExt way) : ITaskEntity
{
    private const string Purpose = "earned_skin";

    public TaskState TaskState => reward.SkinHandler.HasResource(reward) ? TaskState.Completed : TaskState.Progress;

    public TaskConfig TaskConfig => way.Task;

    public int TaskProgress => Deeds.CurrentValue.Value;

    /// <summary>The player's deeds for the piece of clothing that they could get next.</summary>
    private FilledProgressSkinExt Deeds => reward.LockedData.Exts.GetExt<FilledProgressSkinExt>()!;

    public void SetProgress(int progress)
    {
        var deeds = Deeds;
        deeds.AddProgress(progress - TaskProgress);
        if (deeds.CurrentValue.Value >= deeds.TargetValue) Give();
    }

    private void Give()
    {
        ((RewardSO)reward).Collect(ResourceChangeInfo.Free(LocalGameManager.Instance.Placement, Purpose));
        // Whoever is busy feeding geese is not interrupted by the window with the earned piece of clothing.
        LocalGameManager.Instance.GameSequential.AddInCalm(new PopupSequentialExec(Show));
    }

    /// <summary>Thanks the player with the earned piece of clothing, which they may have used up meanwhile.</summary>
    private PopupBase? Show() => reward.SkinEntity(0).Exts.GetExt<LocalCharacterSkinExt>() is { Skin.Index: >= 0 } piece
        ? ScreensManager.Instance.ShowPopup<EarnedPiecePopup>(new EarnedPiecePopupShowInfo { Piece = piece })
        : null;
}
