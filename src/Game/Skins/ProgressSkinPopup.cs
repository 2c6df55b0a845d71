using Farmstead.Core;
using Farmstead.Money;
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

    /// <summary>Brings the whole piece of clothing. What that costs is up to its states.</summary>
    [Authored] private MultiStateUiController _getButton = null!;

    protected override void ShowImpl()
    {
        if (ShowData is not ProgressSkinPopupShowInfo { Reward: var reward }) return;
        _skinName.SetText(reward.ValueText, true);
        _progress.IsGift = _getButton.DefaultState is FreeMultiButtonStateComponent;
        _progress.OnCompleteFilling += TryOn;
        this.AtEnd(() => _progress.OnCompleteFilling -= TryOn);
        this.Hear(_getButton, Get);
    }

    private void Get()
    {
        if (_progress.IsTargetCompleted) _progress.CollectReward();
        ClosePopup();
    }

    private void TryOn()
    {
        if (!_progress.IsTargetCompleted || _progress.Reward is not { } reward) return;
        _skinName.SetText(reward.ValueText, true);
        if (reward.LockedData.Exts.GetExt<LocalCharacterSkinExt>() is { } piece) _tryOn.Show(piece);
    }
}
