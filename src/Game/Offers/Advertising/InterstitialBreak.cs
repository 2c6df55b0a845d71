using System.Collections;
using Farmstead.Core;
using Farmstead.Money;
using Farmstead.Rewards;
using Farmstead.Services;
using Farmstead.Start;
using Farmstead.Ui;

namespace Farmstead.Offers;

/// <summary>A break in the game that an advert fills.</summary>
[Choice]
public sealed class InterstitialBreakConfig : ConfigAsset
{
    /// <summary>What the statistics call the break.</summary>
    [Authored] public string Placement { get; private set; } = "";

    /// <summary>Rewards for the break with an advert, of which the first one thanks the player for the patience.</summary>
    [Authored] public List<CommonRewardEntity> Rewards { get; private set; } = [];
}

/// <summary>Takes a break, if an advert may interrupt the player now.</summary>
public sealed class InterstitialBreakExec(InterstitialBreakConfig config) : ISequentialExec
{
    /// <summary>Whether the advert break comes only when the player's hand rests, and no window is open.</summary>
    public bool WaitsForCalm { get; init; }

    public IEnumerator? ProcessRoutine() =>
        !AdvertisementManager.Instance.CanShowInterstitial ? null : WaitsForCalm ? ShowInCalm() : Show();

    private IEnumerator ShowInCalm()
    {
        while (GameSequential.IsPressing || ScreensManager.Instance.IsScreenCovered) yield return null;
        // Meanwhile the player may have read a letter.
        if (AdvertisementManager.Instance.CanShowInterstitial) yield return Show();
    }

    private IEnumerator Show()
    {
        var showInfo = new InterstitialBreakPopupShowInfo { BreakConfig = config };
        return new PopupSequentialExec(() => ScreensManager.Instance.ShowPopup<InterstitialBreakPopup>(showInfo))
            .ProcessRoutine();
    }
}

public sealed class InterstitialBreakPopupShowInfo : PopupShowInfo
{
    public required InterstitialBreakConfig BreakConfig { get; init; }
}

/// <summary>Announces an advert and what the player gets for it, and goes when both are over.</summary>
public sealed class InterstitialBreakPopup : PopupBase
{
    private const string BlockKey = "interstitial_break";

    /// <summary>Seconds to read the announcement before the advert comes.</summary>
    [Authored] private float _showDelay = 1;

    /// <summary>Seconds that the reward for the advert has to reach its counter.</summary>
    [Authored] private float _rewardDelay = 1;

    [Authored] private RewardView _reward = null!;

    /// <summary>On when the advert brings a reward.</summary>
    [Authored] private SwitchableUiElementBase _rewardSwitcher = null!;

    private bool _hasReward;
    private Routine? _next;

    protected override void ShowImpl()
    {
        if (ShowData is not InterstitialBreakPopupShowInfo { BreakConfig: { } config }) return;
        _hasReward = config.Rewards.Count > 0;
        _rewardSwitcher.SwitchActivity(_hasReward);
        if (_hasReward)
        {
            var reward = new CommonRewardEntity(config.Rewards[0]);
            _reward.Initialize(reward, this, reward.UiInfo(RewardUiElementTag.Universal));
        }
        // The back key would close the window beneath the one that announces the advert.
        ScreensManager.BlockUi(BlockKey);
        _next = DelayManager.Instance.ExecuteInTime(_showDelay, () => ShowAdvert(config.Placement));
    }

    protected override void HideImpl()
    {
        _next?.Stop();
        ScreensManager.UnBlockUi(BlockKey);
        if (_hasReward) _reward.Dispose();
        _hasReward = false;
    }

    private void ShowAdvert(string placement)
    {
        ScreensManager.UnBlockUi(BlockKey);
        AdvertisementManager.Instance.ShowInterstitial(placement, InterCallback);
    }

    private void InterCallback(bool isSuccess)
    {
        if (!isSuccess || !_hasReward)
        {
            ClosePopup();
            return;
        }
        // The window goes by itself: until then, a press of the back key would begin to end the game.
        ScreensManager.BlockUi(BlockKey);
        _reward.TryPlayAnimation(
            new RewardAnimationInfo(RewardCollectType.Immediate, new ResourceChangeInfo(Placement)),
            CurrencyAnimationSpawnInfo.Default);
        _next = DelayManager.Instance.ExecuteInTime(_rewardDelay, ClosePopup);
    }
}
