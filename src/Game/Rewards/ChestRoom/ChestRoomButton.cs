using Farmstead.Levels;
using Farmstead.Money;
using Farmstead.Skins;
using Farmstead.Ui;

namespace Farmstead.Rewards;

/// <summary>The door of the chest room. It opens for whoever has the keys.</summary>
public sealed class ChestRoomButton : ButtonBase
{
    /// <summary>On while the player has enough keys for the chest room.</summary>
    [Authored] private SwitchableUiElementBase _canOpenSwitcher = null!;

    /// <summary>The bubble that says where keys come from to a player with too few.</summary>
    [Authored] private UniversalInfoBubble? _bubble;

    [Authored(Text = true)] private string _fewKeysText = "";

    [Authored] private TextUniversal? _words;

    /// <summary>What the door says to who can open it: {0} is the number of keys.</summary>
    [Authored(Text = true)] private string _readyText = "";

    /// <summary>What the door says to who has too few keys.</summary>
    [Authored(Text = true)] private string _waitText = "";

    private static ChestRoomManager Manager => ChestRoomManager.Instance;

    public override void Show()
    {
        base.Show();
        this.HearBalance(KeysCurrencyHandler.Instance, Refresh);
        Refresh();
    }

    protected override void Click()
    {
        if (Manager.CanShowScreen)
        {
            var room = ScreensManager.Instance.ShowPopup<ExampleChestRoomScreen>()!;
            room.OnComplete += BringPieceNearer;
            // The rest of a visit may have cost fewer keys than the next one.
            room.OnHide += Refresh;
        }
        else if (_bubble is not null)
            ScreensManager.Instance.Exts.GetExt<ScreensInfoBubbleController>()?.ShowText(_bubble, Object.Rectangle!, _fewKeysText);
    }

    /// <summary>Brings the player a step nearer to a piece of clothing, with each visit to the chest room.</summary>
    private static void BringPieceNearer()
    {
        var kinds = LocalSkinsHandler.Instance.Handlers;
        foreach (var kind in kinds)
        {
            if (!SkinUtils.TryGetOneProgressSkin(kind, out var reward)) continue;
            var earned = kind.Exts.GetExt<OneProgressSkinHandlerExt>()!;
            foreach (var complete in kinds.TakeWhile(other => other != kind))
                if (complete.Exts.GetExt<OneProgressSkinHandlerExt>() is { } before) earned.TakeOver(before);
            ScreensManager.Instance.ShowPopup<ProgressSkinPopup>(new ProgressSkinPopupShowInfo { Reward = reward });
            return;
        }
    }

    private void Refresh()
    {
        _canOpenSwitcher.SwitchActivity(Manager.CanShowScreen);
        if (Manager.CanShowScreen) _words?.SetText(_readyText, KeysCurrencyHandler.Instance.Balance);
        else _words?.SetText(_waitText);
    }
}
