/*
 * Passes the window's life on to its authored parts through one controller: creating the window
 * adds and creates them, showing it initialises them, hiding it disposes them.
 */
using Farmstead.Core;
using Farmstead.Ui;

namespace Farmstead.Settings;

/// <summary>The window with the player's settings.</summary>
public class CommonSettingsPopup : PopupBase
{
    [Authored] private List<CommonSettingsPopupExtBase> _exts = [];

    private readonly ExtController<CommonSettingsPopupExtBase> _controller;

    /// <summary>
    /// Made here because a field initialiser cannot refer to this.
    /// </summary>
    public CommonSettingsPopup() =>
        _controller = ExtController.Of<CommonSettingsPopupExtBase, CommonSettingsPopup>(this);

    public override void Create()
    {
        base.Create();
        // Added before the controller's Create, so that it has the parts by then.
        _controller.AddExts(_exts);
        _controller.Create();
    }

    protected override void ShowImpl() => _controller.Initialize();

    protected override void HideImpl() => _controller.Dispose();
}

/// <summary>Adds something to the window with the settings.</summary>
public abstract class CommonSettingsPopupExtBase : OwnedPart<CommonSettingsPopup>
{
    public CommonSettingsPopup Popup => Owner;
}
