using Farmstead.Core;
using Farmstead.Money;
using Farmstead.Rewards;
using Farmstead.Ui;

namespace Farmstead.Offers;

/// <summary>
/// Sells a thing of the shop. Once the price is paid the player has everything, before anybody hears that it worked.
/// </summary>
public sealed class PurchaseElementViewExt : ShopElementViewExt
{
    [Authored] public MultiStateUiController PurchaseButton { get; private set; } = null!;

    /// <summary>Whether the things that were bought in the shop fly to their counter.</summary>
    [Authored] private bool _withAnimation = true;

    private RewardElementExt? _rewards;

    protected override void InitializeImpl()
    {
        _rewards = View.Element.Exts.GetExt<RewardElementExt>();
        PurchaseButton.PurposeExt = View.Id;
        _rewards?.ConfigExt.RewardInfo.UnlockInfo?.FullInitState(PurchaseButton);
        PurchaseButton.OnPreCallbackEvent += Give;
        this.AtEnd(() => PurchaseButton.OnPreCallbackEvent -= Give);
        this.Hear(PurchaseButton, () => View.SendPurchase(PurchaseButton.ChangeInfo));
    }

    private void Give(bool isPaid)
    {
        if (!isPaid || _rewards is null) return;
        if (_withAnimation)
            _rewards.Rewards.TryPlayAnimation(
                new RewardAnimationInfo(RewardCollectType.Immediate, PurchaseButton.ChangeInfo),
                new CurrencyAnimationSpawnInfo(PurchaseButton.Transform.Position, null));
        else _rewards.Rewards.CollectAll(PurchaseButton.ChangeInfo);
    }
}

/// <summary>Writes an amount on a thing for sale in the shop, in place of the amount that the player gets.</summary>
public sealed class FakeRewardViewExt : ShopElementViewExt
{
    [Authored] private SwitchableUiElementBase _fakeRewardSwitcher = null!;
    [Authored] private TextUniversal _fakeRewardText = null!;

    protected override void InitializeImpl()
    {
        var fake = View.ElementConfig.GetExt<FakeRewardConfigExt>();
        _fakeRewardSwitcher.SwitchActivity(fake is not null);
        if (fake is not null) _fakeRewardText.SetText(StringUtils.BigNumberToString(fake.FakeRewardValue), false);
    }
}

/// <summary>Shows everything that the player gets for the price of a thing in the shop.</summary>
public sealed class SpawnRewardsElementViewExt : ShopElementViewExt
{
    [Authored] private RewardSpawner _rewardSpawner = null!;

    protected override void InitializeImpl()
    {
        if (View.Element.Exts.GetExt<RewardElementExt>() is { } rewards) _rewardSpawner.Spawn(rewards.Rewards, View.VisualRoot);
    }

    protected override void DisposeImpl() => _rewardSpawner.DeSpawn();
}

/// <summary>Shows a sticker on a thing for sale that praises a good bargain.</summary>
public sealed class StickerViewExt : ShopElementViewExt
{
    [Authored] private StickerTags _foundKey;
    [Authored] private SwitchableUiElementBase _switcher = null!;

    protected override void InitializeImpl() =>
        _switcher.SwitchActivity(View.ElementConfig.Exts.OfType<StickerConfigExt>().Any(sticker => sticker.Key == _foundKey));
}

public sealed class IllustrationViewExt : ShopElementViewExt
{
    [Authored] private Image _illustration = null!;

    protected override void InitializeImpl()
    {
        if (View.ElementConfig.GetExt<IllustrationElementConfigExt>() is { } ext) _illustration.Sprite = ext.Illustration;
    }
}
