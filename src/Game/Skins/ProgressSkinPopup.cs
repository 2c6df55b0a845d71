using Farmstead.Core;
using Farmstead.Ui;

namespace Farmstead.Skins;

public sealed class ProgressSkinPopupShowInfo : PopupShowInfo, IUiProgressSkinInfo
{
    /// <summary>The piece of clothing that is being earned.</summary>
    public required ISkinReward Reward { get; init; }
}

/// <summary>Shows a piece of clothing that comes nearer to being earned, and Robin in it when it is whole.</summary>
public sealed class ProgressSkinPopup : PopupBase
{
    [Authored] private OneProgressSkinUiController _progress = null!;
    [Authored] private TextUniversal _skinName = null!;

    [Authored] private TryOnView _tryOn = null!;
    [Authored] private Button _takeButton = null!;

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
        if (reward.LockedData.Exts.GetExt<LocalCharacterSkinExt>() is { } piece) _tryOn.Show(piece);
    }
}
