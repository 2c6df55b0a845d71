using System.Collections;
using Farmstead.Core;
using Farmstead.Effects;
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
    [Authored] private MorningGiftList _list = null!;
    [Authored] private Button _takeButton = null!;

    /// <summary>The basket that receives the gifts which have no counter.</summary>
    [Authored] private Springy _basket = null!;

    [Authored] private EffectSpawner _joy = null!;

    /// <summary>Heard and felt with the press that takes the gifts.</summary>
    [Authored] private GameImpactInfo _impact = new();

    /// <summary>Seconds in which the last things of the morning gift are seen to arrive.</summary>
    [Authored] private float _lastDelay = 0.7f;

    private Routine? _shower;

    /// <summary>The gifts that wait in the window; none while it is closed.</summary>
    public IReadOnlyList<WaitingGift> Gifts => (ShowData as MorningGiftPopupShowInfo)?.Gifts.All ?? [];

    /// <summary>Shows the morning gift on the farm, if enough waits.</summary>
    public static PopupBase? TryShow() =>
        WaitingGifts.FindOnFarm() is { } gifts
            ? ScreensManager.Instance.ShowPopup<MorningGiftPopup>(new MorningGiftPopupShowInfo { Gifts = gifts }) : null;

    protected override void PreShowImpl()
    {
        if (ShowData is MorningGiftPopupShowInfo info) _list.Show(info.Gifts, this);
    }

    protected override void ShowImpl() => this.Hear(_takeButton, Take);

    protected override void HideImpl()
    {
        // The player gets the morning gifts also when a journey closes all popups.
        _list.TryGive(Placement);
        _shower?.Stop();
        _list.Leave();
    }

    protected override void HideFinishImpl() => _list.Clear();

    /// <summary>Gives the morning gift at a first press. A second one is for who does not want to watch.</summary>
    private void Take()
    {
        if (!_list.TryGive(Placement))
        {
            ClosePopup();
            return;
        }
        _impact.Impact();
        _joy.Spawn();
        _shower = StartRoutine(LetFly());
    }

    private IEnumerator LetFly()
    {
        yield return _list.LetFly(_basket);
        yield return Wait.RealSeconds(_lastDelay);
        ClosePopup();
    }
}
