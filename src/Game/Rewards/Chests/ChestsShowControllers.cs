using Farmstead.Start;
using Farmstead.Ui;

namespace Farmstead.Rewards;

/// <summary>
/// Opens each chest right after it was bought or won. Those that come while one is being opened wait for their turn.
/// </summary>
public sealed class DefaultChestsShowController(ChestsHandler handler)
{
    private readonly Queue<LocalChestReward> _showSequence = [];

    public void Show(LocalChestReward chest)
    {
        if (handler.IsChestShowing) _showSequence.Enqueue(chest);
        else TryShow(chest);
    }

    private bool TryShow(LocalChestReward chest)
    {
        var request = new ChestTovraRewardPopupShowInfo { FinishCallback = ShowChestsSequence };
        if (handler.ShowChestPopup(handler.GetChestInfo(chest, searchFromStart: false), request) is not { } popup) return false;
        popup.OnClosedViaButton += () =>
        {
            // A player who leaves one chest closed does not want the others now either. They stay the player's.
            if (!popup.IsOpened) ClearChestSequence();
        };
        return true;
    }

    private void ClearChestSequence() => _showSequence.Clear();

    private void ShowChestsSequence()
    {
        while (_showSequence.TryDequeue(out var next))
            if (TryShow(next)) return;
    }
}

/// <summary>Opens all closed chests: two one after the other, and more together.</summary>
public sealed class AllChestsShowController(ChestsHandler handler)
{
    /// <summary>From this number of chests on, they are opened as a heap: nobody wants to look at each single thing.</summary>
    private const int Heap = 3;

    private readonly QueuedPopup _offer = new();

    /// <summary>Lets the player take gifts, and opens the chests that were among them with all others that wait.</summary>
    public void ShowGifts(Action take)
    {
        var had = handler.SaveData.Purchased.Count;
        take();
        if (handler.SaveData.Purchased.Count > had) Show(canClose: false);
    }

    /// <summary>Opens the chests among gifts that the player has just taken.</summary>
    public void ShowAmong(IEnumerable<CommonRewardEntity> gifts)
    {
        if (gifts.Any(static gift => gift.Reward is LocalChestReward)) Show(canClose: false);
    }

    /// <param name="canClose">The player may leave the chests closed.</param>
    public void Show(bool canClose) => Show(canClose, isHeap: handler.SaveData.Purchased.Count >= Heap);

    /// <summary>
    /// Offers all chests that wait as soon as nothing else is shown: one press opens them, and whoever closes them leaves them
    /// for later.
    /// </summary>
    /// <param name="isAutoOpen">The player has just taken them all: they open without another press.</param>
    public void Offer(bool isAutoOpen = false) =>
        _offer.Add(new PopupSequentialExec(() => Show(canClose: !isAutoOpen, isHeap: true, isAutoOpen)), 0);

    private PopupBase? Show(bool canClose, bool isHeap, bool isAutoOpen = false)
    {
        if (handler.IsChestShowing) return null;
        var request = new ChestTovraRewardPopupShowInfo
        {
            CanClose = canClose,
            IsQuick = isHeap,
            IsAutoOpen = isAutoOpen,
            // Whoever has seen one chest open wants to know what lies in the others.
            FinishCallback = () => Show(canClose: true, isHeap: true, isAutoOpen: true),
        };
        return isHeap ? handler.ShowHeapPopup(request) : handler.ShowChestPopup(handler.GetLastChestInfo(), request);
    }
}
