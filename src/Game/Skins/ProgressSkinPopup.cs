using Farmstead.Cafe;
using Farmstead.Core;
using Farmstead.Ui;

namespace Farmstead.Skins;

public sealed class ProgressSkinPopupShowInfo : PopupShowInfo, IUiProgressSkinInfo
{
    /// <summary>The piece that is being earned.</summary>
    public required ISkinReward Reward { get; init; }
}

/// <summary>Shows a piece that comes nearer, and Robin in it when it is whole.</summary>
public sealed class ProgressSkinPopup : PopupBase
{
    [Authored] private OneProgressSkinUiController _progress = null!;
    [Authored] private TextUniversal _skinName = null!;

    /// <summary>Wears the piece, whatever it brings.</summary>
    [Authored] private PlayerFigure _figure = null!;

    [Authored] private Button _takeButton = null!;
    [Authored] private TextUniversal _takeText = null!;

    /// <summary>On the button, for a piece that Robin puts on at once.</summary>
    [Authored(Text = true)] private string _wearWords = "";

    /// <summary>On the button, for one that is no better than what he wears.</summary>
    [Authored(Text = true)] private string _keepWords = "";

    protected override void ShowImpl()
    {
        base.ShowImpl();
        if (ShowData is not ProgressSkinPopupShowInfo { Reward: var reward }) return;
        _skinName.SetText(reward.ValueText, true);
        _progress.OnCompleteFilling += TryOn;
        this.AtEnd(() => _progress.OnCompleteFilling -= TryOn);
        this.Hear(_takeButton, ClosePopup);
    }

    private void TryOn()
    {
        if (!_progress.IsTargetCompleted || ShowData is not ProgressSkinPopupShowInfo { Reward: var reward }) return;
        if (reward.LockedData.Exts.GetExt<LocalCharacterSkinExt>() is not { } piece) return;
        _figure.TryOn(piece);
        _takeText.SetText(LocalSkinsHandler.Instance.IsBetter(piece) ? _wearWords : _keepWords, true);
    }
}
