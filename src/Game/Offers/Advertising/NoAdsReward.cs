using Farmstead.Core;
using Farmstead.Money;
using Farmstead.Rewards;
using Farmstead.Ui;

namespace Farmstead.Offers;

/// <summary>A reward after which no more adverts come by themselves.</summary>
public sealed class NoAdsReward : RewardSO
{
    /// <summary>Tells what the player has got, of which nothing is seen.</summary>
    [Authored] private ToastInfoBase? _notice;

    public override string RewardType => "no_ads";

    public override IHandler? BaseHandler => null;

    protected override void CollectValueImpl(double value, ResourceChangeInfo changeInfo)
    {
        Switch(true);
        if (_notice is not null) ToastManager.Instance.ShowToast(_notice);
    }

    protected override void UnCollectValueImpl(double value, ResourceChangeInfo changeInfo) => Switch(false);

    private static void Switch(bool isDisabled) =>
        AdvertisementManager.Instance.SwitchAdsDisableWithSave(AdvertisementManager.CommonKey, isDisabled);
}

/// <summary>A widget that is there as long as adverts come by themselves, such as the offer to end them.</summary>
public sealed class NoAdsUiComponent : Component, IScreenComponent
{
    [Authored] private SceneObject _rootObject = null!;

    public ICanvasVisual VisualRoot { get; set; } = null!;

    public void Show() =>
        this.Follow(
            AdvertisementManager.Instance.IsAdsDisabledList,
            () => _rootObject.Active = !AdvertisementManager.Instance.IsAdsDisabled);
}
