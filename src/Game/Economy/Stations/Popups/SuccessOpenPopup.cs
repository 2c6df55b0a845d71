using Farmstead.Configs;
using Farmstead.Core;
using Farmstead.Levels;
using Farmstead.Money;
using Farmstead.Offers;
using Farmstead.Rewards;
using Farmstead.Ui;

namespace Farmstead.Economy;

public sealed class SuccessOpenPopupShowInfo : PopupShowInfo, IAboutPlace
{
    public required StationContainer StationContainer { get; init; }

    public required PopupSuccessOpenConfigExt PopupSuccessOpenConfigExt { get; init; }

    public Area? Place => StationContainer.TapArea.Stall;
}

/// <summary>Congratulates on a new station with a gift, which an advert can multiply.</summary>
public sealed class SuccessOpenPopup : PopupBase
{
    public const string RewardPurpose = "station_popup_open";

    /// <summary>The text that greets a new station: {0} is its name.</summary>
    [Authored(Text = true)] private string _stationNameFormat = "{0}";

    [Authored] private TextUniversal _stationName = null!;
    [Authored] private Image? _stationIcon;

    /// <summary>Shows the gift for the new station.</summary>
    [Authored] private RewardSpawner _rewardSpawner = null!;

    /// <summary>Takes the multiplied gift.</summary>
    [Authored] private MultiStateUiController _applyMultiplier = null!;

    /// <summary>The text of the button that multiplies the gift: {0} is the factor.</summary>
    [Authored(Text = true)] private string _multiplierFormat = "x{0}";

    [Authored] private TextUniversal? _multiplierText;

    /// <summary>Shows what an advert makes of the gift.</summary>
    [Authored] private RewardView _multiplierRewardView = null!;

    /// <summary>Takes the gift as it is.</summary>
    [Authored] private Button _skipMultiplierButton = null!;

    /// <summary>Lists of offers, one of which follows the advert break.</summary>
    [Authored] private List<OffersListContainer> _afterInterOffers = [];

    private CommonRewardsList _defaultRewards = null!;
    private CommonRewardsList _multiplierRewards = null!;
    private SuccessOpenPopupShowInfo? _openInfo;

    public override void Create()
    {
        base.Create();
        _applyMultiplier.PurposeExt = RewardPurpose;
        _defaultRewards = LocalUtils.CreateLocalRewards();
        _multiplierRewards = LocalUtils.CreateLocalRewards();
    }

    protected override void ShowImpl()
    {
        if (ShowData is not SuccessOpenPopupShowInfo info) return;
        _openInfo = info;
        var station = info.StationContainer;
        var multiplier = station.Level.StationsController.SuccessOpenMultiplier;
        FillRewards(info, multiplier);
        _stationName.SetText(_stationNameFormat, station.StationConfig.Name);
        if (_stationIcon is not null) _stationIcon.Sprite = station.StationConfig.MainSprite;
        _rewardSpawner.Spawn(_defaultRewards, this);
        _multiplierText?.SetText(_multiplierFormat, multiplier);
        if (_multiplierRewards.FirstReward is { } first) _multiplierRewardView.Initialize(first, this, null);
        this.Hear(_applyMultiplier, TakeMultiplied);
        this.Hear(_skipMultiplierButton, CloseInteract);
    }

    /// <summary>
    /// A player who does without the larger gift sees an advert break and an offer before anything else that waits.
    /// </summary>
    protected override void CloseButtonClicked()
    {
        if (_openInfo?.PopupSuccessOpenConfigExt.Interstitial is not { } pause) return;
        var steps = LocalGameManager.Instance.GameSequential;
        steps.Add(new InterstitialBreakExec(pause) { WaitsForCalm = true }, 0);
        if (_afterInterOffers.Count > 0) steps.Add(new OffersPopupSequentialExecutorImpl(_afterInterOffers), 1);
        else if (GameConfigsProvider.Instance.GetConfig<LocalMetaConfig>()?.NoAdsOfferSequence is { } offers)
            steps.Add(offers, 1);
    }

    protected override void HideImpl()
    {
        if (_openInfo is null) return;
        // A gift is not lost on a player who closes the popup in another way.
        if (_openInfo.StationContainer.SaveData.HasOpeningGift) TakeDefault(_openInfo.StationContainer);
        _openInfo = null;
    }

    /// <summary>The gift fades away with the window.</summary>
    protected override void HideFinishImpl()
    {
        if (ShowData is not SuccessOpenPopupShowInfo) return;
        _multiplierRewardView.Dispose();
        _rewardSpawner.DeSpawn();
        _defaultRewards.ClearAllRewards();
        _multiplierRewards.ClearAllRewards();
    }

    private void FillRewards(SuccessOpenPopupShowInfo info, int multiplier)
    {
        _defaultRewards.SetRewards(info.PopupSuccessOpenConfigExt.Rewards);
        foreach (var reward in _defaultRewards.Rewards)
            if (reward.Reward is LevelCurrencyReward) reward.Value = info.StationContainer.BuildPrice * 0.5;
        _multiplierRewards.SetRewards(_defaultRewards.Rewards);
        _multiplierRewards.AddMultiplier(multiplier);
    }

    private void TakeMultiplied()
    {
        _openInfo!.StationContainer.SaveData.HasOpeningGift = false;
        _multiplierRewardView.TryPlayAnimation(
            new RewardAnimationInfo(RewardCollectType.Immediate, _applyMultiplier.ChangeInfo),
            CurrencyAnimationSpawnInfo.Default);
        ClosePopup();
    }

    private void TakeDefault(StationContainer station)
    {
        station.SaveData.HasOpeningGift = false;
        _rewardSpawner.Collect(ResourceChangeInfo.Free(Placement, RewardPurpose));
    }
}
