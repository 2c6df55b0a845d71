using Farmstead.Core;
using Farmstead.Levels;

namespace Farmstead.Cards;

/// <summary>Teaches where missions lead to: the season's first gift lies in the pass already.</summary>
public sealed class SeasonTutorialExt : FirstGiftTutorialExt<BattlePassButton, BattlePassPopup>
{
    protected override bool HasGift => Season?.Lines.Exists(static line => line.IsNotification.Value) ?? false;

    private static BattlePass? Season => RegularBattlePass.Instance.CurrentPass.Value;

    protected override void SubscribeShowed()
    {
        base.SubscribeShowed();
        // The season's window stays open after the gift: the missions are there to be read.
        foreach (var line in Season?.Lines ?? []) this.Hear(line.IsNotification, CalculateStep);
    }

    protected override Component? FindGift(BattlePassPopup popup) => popup.ReadyGift;
}
