using System.Collections;
using Farmstead.Core;
using Farmstead.Effects;
using Farmstead.Levels;
using Farmstead.Saving;
using Farmstead.Ui;

namespace Farmstead.Rewards;

public sealed class MorningGiftPopupShowInfo : PopupShowInfo
{
    public required WaitingGifts Gifts { get; init; }
}

/// <summary>
/// The popup that hands over everything free that waits for whoever comes back, with one press. Whatever closes it takes all;
/// what flies is for the eye.
/// </summary>
public sealed class MorningGiftPopup : PopupBase
{
    [Authored] private SceneObject _rowsRoot = null!;
    [Authored] private MorningGiftRow _rowPrefab = null!;
    [Authored] private Button _takeButton = null!;

    /// <summary>The basket that receives the gifts which have no counter.</summary>
    [Authored] private Springy _basket = null!;

    [Authored] private EffectSpawner _joy = null!;

    /// <summary>The sound and the vibration with the press that takes the morning gift.</summary>
    [Authored] private GameImpactInfo _impact = new();

    /// <summary>Seconds from one row of the morning gift to the next.</summary>
    [Authored] private float _rowDelay = 0.12f;

    /// <summary>Seconds in which the last things of the morning gift are seen to arrive.</summary>
    [Authored] private float _lastDelay = 0.7f;

    private readonly List<MorningGiftRow> _rows = [];
    private WaitingGifts? _gifts;
    private Routine? _shower;

    /// <summary>The morning gifts in the window; nothing while it is closed.</summary>
    public IReadOnlyList<WaitingGift> Gifts => (ShowData as MorningGiftPopupShowInfo)?.Gifts.All ?? [];

    /// <summary>Shows the morning gift on the farm, if enough waits.</summary>
    public static PopupBase? TryShow() =>
        LevelsManager.Instance is { Provider: var provider, MainProvider: var main } && provider == main
        && WaitingGifts.Find() is { } gifts
            ? ScreensManager.Instance.ShowPopup<MorningGiftPopup>(new MorningGiftPopupShowInfo { Gifts = gifts }) : null;

    protected override void PreShowImpl()
    {
        base.PreShowImpl();
        if (ShowData is not MorningGiftPopupShowInfo info) return;
        _gifts = info.Gifts;
        foreach (var gift in Gifts)
        {
            var row = PoolUtils.GetFromPool(_rowPrefab, _rowsRoot);
            row.Object.MoveToFront();
            row.Show(gift, this, _rows.Count * _rowDelay);
            _rows.Add(row);
        }
    }

    protected override void ShowImpl()
    {
        base.ShowImpl();
        this.Hear(_takeButton, Take);
    }

    protected override void HideImpl()
    {
        // The player gets the morning gifts also when a journey closes all popups.
        Give();
        _shower?.Stop();
        foreach (var row in _rows) row.Leave();
        base.HideImpl();
    }

    protected override void HideFinishImpl()
    {
        PoolUtils.ReturnAll(_rows, static row => row.Dispose());
        base.HideFinishImpl();
    }

    /// <summary>Gives the morning gift at a first press. A second one is for who does not want to watch.</summary>
    private void Take()
    {
        if (_gifts is null)
        {
            ClosePopup();
            return;
        }
        Give();
        _impact.Impact();
        _joy.Spawn();
        _shower = StartRoutine(LetFly());
    }

    private void Give()
    {
        if (_gifts is not { } gifts) return;
        _gifts = null;
        foreach (var row in _rows) row.HoldStores();
        gifts.TakeAll(Placement);
        gifts.LetGo();
        if (gifts.All.Any(static gift => gift.Rewards.Any(static reward => reward.Reward is LocalChestReward)))
            ChestsHandler.TellWhereChestsWait();
        StovanicSave.Instance.SaveSoon();
    }

    private IEnumerator LetFly()
    {
        // The window of the morning gift may be closed, and its rows gone, while this waits.
        for (var i = 0; i < _rows.Count; i++)
        {
            _rows[i].LetFly(_basket);
            yield return Wait.RealSeconds(_rowDelay);
        }
        yield return Wait.RealSeconds(_lastDelay);
        ClosePopup();
    }
}
