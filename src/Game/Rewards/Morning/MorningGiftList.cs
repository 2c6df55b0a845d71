using System.Collections;
using Farmstead.Core;
using Farmstead.Saving;
using Farmstead.Ui;

namespace Farmstead.Rewards;

/// <summary>
/// The free gifts that wait for the player, a row for each. They stay as they are until they are given or the list is cleared.
/// </summary>
public sealed class MorningGiftList : Component
{
    /// <summary>Seconds from one row to the next.</summary>
    private const float RowDelay = 0.12f;

    [Authored] private MorningGiftRow _rowPrefab = null!;

    /// <summary>On while any morning gift waits.</summary>
    [Authored] private SwitchableUiElementBase? _switcher;

    private readonly List<MorningGiftRow> _rows = [];
    private WaitingGifts? _gifts;

    public void Show(WaitingGifts? gifts, ICanvasVisual window)
    {
        Clear();
        _gifts = gifts;
        _switcher?.SwitchActivity(gifts is not null);
        foreach (var gift in gifts?.All ?? [])
        {
            var row = PoolUtils.GetFromPool(_rowPrefab, Object);
            row.Object.MoveToFront();
            row.Show(gift, window, _rows.Count * RowDelay);
            _rows.Add(row);
        }
    }

    /// <summary>Gives the player all morning gifts of the list, once. What flies afterwards is for the eye.</summary>
    /// <returns>False when there is nothing left to give.</returns>
    public bool TryGive(string placement)
    {
        if (_gifts is not { } gifts) return false;
        _gifts = null;
        foreach (var row in _rows) row.HoldStores();
        gifts.TakeAll(placement);
        gifts.LetGo();
        // The gifts follow one kind after the other; packs of cards have queued up by themselves.
        if (gifts.All.Any(static gift => gift.Rewards.Any(static reward => reward.Reward is LocalChestReward)))
            ChestsHandler.Instance.AllShow.Offer(isAutoOpen: true);
        StovanicSave.Instance.SaveSoon();
        return true;
    }

    /// <summary>Lets the given morning gifts fly, row after row: money to its counter, all else into the basket.</summary>
    public IEnumerator LetFly(Springy basket)
    {
        // The window of the morning gift may be closed, and its rows gone, while this waits.
        for (var i = 0; i < _rows.Count; i++)
        {
            _rows[i].LetFly(basket);
            yield return Wait.RealSeconds(RowDelay);
        }
    }

    /// <summary>Lets what has a counter fly to it when the window of the given morning gifts goes.</summary>
    public void Leave()
    {
        if (_gifts is not null) return;
        foreach (var row in _rows) row.Leave();
    }

    public void Clear()
    {
        _gifts?.LetGo();
        _gifts = null;
        PoolUtils.ReturnAll(_rows, static row => row.Dispose());
    }
}
