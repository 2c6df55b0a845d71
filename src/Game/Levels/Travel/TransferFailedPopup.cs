using Farmstead.Core;
using Farmstead.Ui;

namespace Farmstead.Levels;

/// <summary>A request to tell the player that the next level cannot be reached.</summary>
public sealed class TransferFailedPopupShowInfo : PopupShowInfo
{
    public Action Retry { get; set; } = null!;
}

/// <summary>
/// Tells the player that the next level could not be made. There is no way back to the old one, so it can only be tried again.
/// </summary>
public sealed class TransferFailedPopup : PopupBase
{
    [Authored] private Button _retryButton = null!;

    protected override void ShowImpl() => this.Hear(_retryButton, TryAgain);

    private void TryAgain()
    {
        var retry = (ShowData as TransferFailedPopupShowInfo)?.Retry;
        ClosePopup();
        retry?.Invoke();
    }
}
