using Farmstead.Core;
using Farmstead.Money;
using Farmstead.Services;
using Farmstead.Ui;

namespace Farmstead.Skins;

public sealed class ProgressSkinPopupShowInfo : PopupShowInfo, IUiProgressSkinInfo
{
    /// <summary>The piece of clothing that is being earned.</summary>
    public required ISkinReward Reward { get; init; }

    /// <summary>Called when the player is done with the window.</summary>
    public Action? FinishCallback { get; init; }
}

/// <summary>Shows a piece of clothing that comes nearer to being earned, and Robin in it when it is whole.</summary>
public sealed class ProgressSkinPopup : PopupBase
{
    [Authored] private OneProgressSkinUiController _progress = null!;
    [Authored] private TextUniversal _skinName = null!;

    [Authored] private TryOnView _tryOn = null!;

    /// <summary>Brings the whole piece of clothing. What that costs is up to its states.</summary>
    [Authored] private MultiStateUiController _getButton = null!;

    /// <summary>Whether the window closes when Robin has got the piece; otherwise that is up to whoever opened it.</summary>
    [Authored] private bool _shouldHideAfterComplete = true;

    /// <summary>Real seconds for which the window stays when Robin has got the piece.</summary>
    [Authored] private float _hideDelay;

    /// <summary>Real seconds after the window has gone until the game goes on with what follows.</summary>
    [Authored] private float _invokeDelay;

    private Routine? _hiding;
    private Action? _goOn;

    protected override void ShowImpl()
    {
        if (ShowData is not ProgressSkinPopupShowInfo { Reward: var reward } info) return;
        _goOn = info.FinishCallback;
        _skinName.SetText(reward.ValueText, true);
        _progress.IsGift = _getButton.DefaultState is FreeMultiButtonStateComponent;
        _progress.OnCompleteFilling += TryOn;
        this.AtEnd(() => _progress.OnCompleteFilling -= TryOn);
        this.AtEnd(Finish);
        this.Hear(_getButton, Get);
    }

    private void Get()
    {
        if (_progress.IsTargetCompleted) _progress.CollectReward();
        if (_hideDelay > 0) _hiding ??= DelayManager.Instance.ExecuteInTimeUnscaled(_hideDelay, Leave);
        else Leave();
    }

    private void Leave()
    {
        if (_shouldHideAfterComplete) ClosePopup();
        else Finish();
    }

    private void Finish()
    {
        _hiding?.Stop();
        _hiding = null;
        if (_goOn is null) return;
        DelayManager.Instance.ExecuteInTimeUnscaled(_invokeDelay, _goOn);
        _goOn = null;
    }

    private void TryOn()
    {
        if (!_progress.IsTargetCompleted || _progress.Reward is not { } reward) return;
        _skinName.SetText(reward.ValueText, true);
        if (reward.LockedData.Exts.GetExt<LocalCharacterSkinExt>() is { } piece) _tryOn.Show(piece, this);
    }
}
