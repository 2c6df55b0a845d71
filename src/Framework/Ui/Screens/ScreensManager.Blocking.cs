using Farmstead.Core;

namespace Farmstead.Ui;

// Features that wait for something keep the player's hands off everything, each under a key of its own.
public sealed partial class ScreensManager
{
    private readonly OrBoolValuesList _isUiBlocked = new();
    private UiBlocker? _uiBlocker;

    public bool IsUiBlocked => _isUiBlocked.Result;

    public void BlockUi(string blockName)
    {
        _isUiBlocked.SetValue(blockName, true);
        RefreshBlocker();
    }

    public void UnBlockUi(string blockName)
    {
        _isUiBlocked.RemoveValue(blockName);
        RefreshBlocker();
    }

    private void RefreshBlocker()
    {
        if (_uiBlocker is null) return;
        if (!IsUiBlocked) HidePopup(_uiBlocker);
        else if (!_showedPopups.Contains(_uiBlocker)) ShowPopup(_uiBlocker);
    }
}

/// <summary>Takes every press while the interface is blocked.</summary>
public sealed class UiBlocker : PopupBase;
