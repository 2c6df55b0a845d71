using Farmstead.Core;
using Farmstead.Profile;
using Farmstead.Ui;

namespace Farmstead.Settings;

/// <summary>
/// Shows the player's id at the profile service, to be told to whoever helps, and copies it. Without one it stays away.
/// </summary>
public sealed class KorvelIdUiComponent : Component, IScreenComponent
{
    [Authored(Own = true)] private TextUniversal _idText = null!;
    [Authored(Text = true)] private string _idFormat = "";
    [Authored] private SwitchableUiElementBase _switcher = null!;
    [Authored] private Button _copyButton = null!;

    /// <summary>Plays there and back once the player's id was copied.</summary>
    [Authored] private DynamicShowHideUiElementsSequence _copyAnimation = new();

    private string _id = "";

    public ICanvasVisual VisualRoot { get; set; } = null!;

    public void Create() => _copyAnimation.Create();

    public void Show()
    {
        _id = Defaults.UserProfile?.UserProfileId ?? "";
        _switcher.SwitchActivity(_id.Length > 0);
        _idText.SetText(_idFormat, _id);
        _copyAnimation.ForceHide();
        this.Hear(_copyButton, Copy);
    }

    public void Hide() => _copyAnimation.Close();

    private void Copy()
    {
        Ambient.Platform.CopyToClipboard(_id);
        _copyAnimation.Show(_copyAnimation.HideSilent);
    }
}
