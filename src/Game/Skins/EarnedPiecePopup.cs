using Farmstead.Core;
using Farmstead.Ui;

namespace Farmstead.Skins;

public sealed class EarnedPiecePopupShowInfo : PopupShowInfo
{
    /// <summary>The earned piece of clothing, which the player has already.</summary>
    public required LocalCharacterSkinExt Piece { get; init; }
}

/// <summary>
/// Thanks the player with a piece of clothing for what they have done. Robin puts it on, unless what he wears brings more.
/// </summary>
public sealed class EarnedPiecePopup : PopupBase
{
    [Authored] private TextUniversal _skinName = null!;
    [Authored] private TextUniversal _thanksText = null!;
    [Authored] private TryOnView _tryOn = null!;
    [Authored] private Button _takeButton = null!;

    protected override void ShowImpl()
    {
        if (ShowData is not EarnedPiecePopupShowInfo info) return;
        _skinName.SetText(info.Piece.LocalReward.ValueText, true);
        var deeds = info.Piece.LocalReward.SkinConfigExts.GetTElement<FilledProgressSkinConfigExt>();
        _thanksText.SetText(deeds?.Thanks ?? "", true);
        _tryOn.Show(info.Piece, this);
        this.Hear(_takeButton, ClosePopup);
    }

    protected override void HideImpl()
    {
        if (ShowData is EarnedPiecePopupShowInfo info) LocalSkinsHandler.Instance.WearIfBetter(info.Piece.LocalReward);
    }
}
