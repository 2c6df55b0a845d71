using Farmstead.Core;
using Farmstead.Ui;

namespace Farmstead.Consent;

/// <summary>The documents that players agree to.</summary>
public enum DocumentKind
{
    Terms = 0,
    Privacy = 1,
}

/// <summary>
/// Opens the publisher's page with a document, or where there is none the game's own text, on the sheet of its window.
/// </summary>
public sealed class DocumentLink : Component, IScreenComponent, IFollower
{
    [Authored] private DocumentKind _document;

    [Authored] private Button _button = null!;
    [Authored] private TextUniversal _name = null!;

    /// <summary>What is shown where the link to a document leaves the game.</summary>
    [Authored] private SwitchableUiElementBase _outside = null!;

    /// <summary>What looks the same in languages that are read from the right, while the rest of the row is mirrored.</summary>
    [Authored] private List<SceneObject> _upright = [];

    [Authored(Text = true, Optional = true)] private string _title = "";

    [Authored(Text = true, Optional = true)] private string _text = "";

    public ICanvasVisual VisualRoot { get; set; } = null!;

    /// <summary>
    /// The game's own text of a document, with the publisher's name, and without what is no longer true once a publisher has
    /// set services.
    /// </summary>
    private string Words
    {
        get
        {
            var words = Texts.Get(_text);
            var pages = UserConsentManager.Instance.Addresses;
            // The first paragraph of the privacy notes says that nothing leaves this computer.
            if (_document == DocumentKind.Privacy && pages.NeedsOwnPrivacyNotes)
                words = words[(words.IndexOf("\n\n", StringComparison.Ordinal) + 2)..];
            return pages.Company is { } company ? $"{words}\n\n{company}" : words;
        }
    }

    private Uri? Address
    {
        get
        {
            var pages = UserConsentManager.Instance.Addresses;
            return _document == DocumentKind.Terms ? pages.Terms : pages.Privacy;
        }
    }

    public void Show()
    {
        _name.SetText(_title, true);
        _outside.SwitchActivity(Address is not null);
        this.Hear(_button, Open);
    }

    public void Hide() => this.StopFollowing();

    /// <summary>Lets the row begin at the side from which its language is read.</summary>
    public void Turn(bool isRightToLeft)
    {
        foreach (var part in _upright.Append(Object)) part.Transform.LocalScale = new Vector3(isRightToLeft ? -1 : 1, 1, 1);
    }

    private void Open()
    {
        if (Address is { } address) Platform.OpenLink(address);
        else VisualRoot.CanvasBehaviour.Object.GetBelow<DocumentPage>(includeInactive: true)[0].Open(_title, Words);
    }
}

/// <summary>A sheet with a long text, which lies over its window until it is put away.</summary>
public sealed class DocumentPage : Component, IScreenComponent, IFollower, INativeBackView
{
    [Authored] private TextUniversal _title = null!;
    [Authored] private TextUniversal _text = null!;
    [Authored] private CustomScrollRect _scroll = null!;
    [Authored] private List<Button> _closeButtons = [];

    public ICanvasVisual VisualRoot { get; set; } = null!;

    public void Show()
    {
        Close();
        foreach (var button in _closeButtons) this.Hear(button, Close);
    }

    public void Hide() => this.StopFollowing();

    public void Open(string title, string text)
    {
        Object.Active = true;
        _title.SetText(title, true);
        _text.SetText(text, false);
        _scroll.VerticalNormalizedPosition = 1;
    }

    public void NativeBackClicked() => Close();

    private void Close() => Object.Active = false;
}
