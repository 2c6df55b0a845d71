using Farmstead.Levels;
using Farmstead.Rewards;
using Farmstead.Start;

namespace Farmstead.Economy;

/// <summary>Lets all gifts that wait for the player follow the greeting after the time away, before all other news.</summary>
public sealed class MorningGiftOfflinePopupExt : OfflineRewardPopupExtBase
{
    private OfflineRewardScreenShowInfo _info = null!;

    public override void SetInfo(OfflineRewardScreenShowInfo info) => _info = info;

    public override void Show()
    {
        _info.Popup!.OnCollected += static () =>
            LocalGameManager.Instance.GameSequential.Add(new PopupSequentialExec(MorningGiftPopup.TryShow), 0);
    }
}
