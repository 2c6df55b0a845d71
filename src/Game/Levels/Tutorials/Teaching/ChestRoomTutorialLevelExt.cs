using Farmstead.Core;
using Farmstead.Money;
using Farmstead.Offers;
using Farmstead.Rewards;
using Farmstead.Ui;

namespace Farmstead.Levels;

/// <summary>Teaches the way to the chest room by way of the shop. The keys for the first visit are a present.</summary>
public sealed class ChestRoomTutorialLevelExt : LocalTutorialExt
{
    public const int OpenShopStep = 0;
    public const int EnterRoomStep = 1;
    public const int OpenBoxStep = 2;

    private ShopScreen? _shopScreen;
    private ExampleChestRoomScreen? _room;

    public override int StepsCount => OpenBoxStep + 1;

    /// <summary>Whether the player is at the chest room or, during the lesson, in the shop: the way goes through it.</summary>
    protected override bool IsAtPlace =>
        IsOpen(nameof(ExampleChestRoomScreen)) || (IsShown && IsOpen(nameof(ShopScreen)));

    protected override void ClearData()
    {
        base.ClearData();
        (_shopScreen, _room) = (null, null);
    }

    protected override void SubscribeShowed()
    {
        base.SubscribeShowed();
        GiveKeys();
        var (shop, visits) = (_shopScreen = Watch<ShopScreen>(), ChestRoomManager.Instance);
        _room = Watch<ExampleChestRoomScreen>();
        visits.OnOpenSlotEvent += Finish;
        this.AtEnd(() =>
        {
            visits.OnOpenSlotEvent -= Finish;
            shop.ChestsSection.SwitchActiveScroll(true);
        });
    }

    protected override void CalculateStep()
    {
        if (_shopScreen!.IsActive)
        {
            _shopScreen.Sections.SelectSection(_shopScreen.ChestsSection.Index, isAnimate: false);
            _shopScreen.ChestsSection.SwitchActiveScroll(false);
        }
        SetStep(_room!.IsActive ? OpenBoxStep : _shopScreen.IsActive ? EnterRoomStep : OpenShopStep);
    }

    protected override void RefreshTutorialInfoImpl()
    {
        if (Step == OpenShopStep && MainScreen?.ShopButton is { } shop) PointAtWidget(Step, shop);
        if (Step == EnterRoomStep && _shopScreen!.Object.GetFirstBelow<ChestRoomButton>() is { } door)
            PointAtWidget(Step, door);
        if (Step == OpenBoxStep) PointAtWidget(Step, _room!.ChestRoomElements[_room.ChestRoomElements.Count / 2]);
    }

    /// <summary>
    /// Gives the keys that are missing for the lesson: a player who starts the game anew does not get them twice.
    /// </summary>
    private static void GiveKeys()
    {
        var missing = ChestRoomManager.Instance.ChestRoomSettings.CurrencyForOpenRoom - KeysCurrencyHandler.Instance.Balance;
        if (missing > 0 && !ScreensManager.Instance.IsPopupShowed<ExampleChestRoomScreen>())
            KeysCurrencyHandler.Instance.AddResource(missing, new ResourceChangeInfo("chest_room"));
    }

    private void Finish(CommonRewardEntity reward) => CompleteAndHide();
}
