using Farmstead.Core;
using Farmstead.Outside;
using Farmstead.Ui;

namespace Farmstead.Account;

/// <summary>Lists every way to sign in that this machine has.</summary>
public sealed class AuthUiContainer : Component, IScreenComponent
{
    [Authored] private SceneObject _authElementsRoot = null!;
    [Authored] private List<CustomResizableRect> _sizeFitters = [];

    private readonly List<AuthUiElement> _elements = [];

    public ICanvasVisual VisualRoot { get; set; } = null!;

    public void Show()
    {
        foreach (var provider in AuthService.Instance.AuthProviders.Where(static provider => provider.IsEnabled))
        {
            var element = PoolUtils.GetFromPool(provider.AuthData.AuthUiElement.Get<AuthUiElement>()!, _authElementsRoot);
            element.Initialize(provider, this);
            _elements.Add(element);
        }
        GuiUtils.ForceRefresh(_sizeFitters);
    }

    public void Hide() => PoolUtils.ReturnAll(_elements, static element => element.Hide());

    /// <summary>Shows the ways to sign in anew when the player has signed in or out.</summary>
    public void Refresh()
    {
        Hide();
        Show();
    }
}

/// <summary>One way to sign in to an account, as the player sees it in the interface.</summary>
public abstract class AuthUiElement : Component, IFollower
{
    /// <summary>Tells the buttons and texts of this way to sign in when they appear and disappear.</summary>
    [Authored] private ScreenComponentCaller _caller = new();

    protected IAuthProvider Provider { get; private set; } = null!;

    protected AuthUiContainer Container { get; private set; } = null!;

    public void Initialize(IAuthProvider provider, AuthUiContainer container)
    {
        (Provider, Container) = (provider, container);
        ShowImpl();
        _caller.ShowFor(this, Object, container.VisualRoot);
    }

    public void Hide()
    {
        this.StopFollowing();
        HideImpl();
    }

    protected abstract void ShowImpl();

    protected abstract void HideImpl();

    /// <param name="keepsFarm">Whether the player's present farm goes on, also when the account has another one.</param>
    protected void LogIn(bool keepsFarm)
    {
        CanvasVisualUtils.SendAction(Container.VisualRoot, Provider.AnalyticsName);
        AuthService.Instance.ProcessLogin(Provider, withResult: true, keepsFarm).Forget();
    }
}

/// <summary>A button that signs in with a provider which needs nothing more.</summary>
public sealed class ButtonAuthUiElement : AuthUiElement
{
    [Authored] private Button _button = null!;
    [Authored] private Image _icon = null!;
    [Authored] private TextUniversal _text = null!;

    /// <summary>The text of the sign-in button: {0} is the provider's name.</summary>
    [Authored(Text = true)] private string _textFormat = "";

    protected override void ShowImpl()
    {
        _icon.Sprite = Provider.AuthData.AuthIcon;
        _text.SetText(_textFormat, Provider.AuthData.Name);
        this.Hear(_button, () => LogIn(keepsFarm: false));
    }

    protected override void HideImpl() { }
}

/// <summary>Shows the player's id, so that whoever asks for help can name it.</summary>
public sealed class PlayerIdAuthComponent : Component, IScreenComponent, IFollower
{
    [Authored] private TextUniversal _id = null!;

    /// <summary>The text of the player's id: {0} is the id.</summary>
    [Authored(Text = true)] private string _format = "{0}";

    /// <summary>The text in place of the player's id while there is none.</summary>
    [Authored(Text = true)] private string _emptyFormat = "";

    [Authored] private Button _copyButton = null!;

    /// <summary>Plays there and back once the player's id was copied.</summary>
    [Authored] private DynamicShowHideUiElementsSequence _copyAnimation = new();

    public ICanvasVisual VisualRoot { get; set; } = null!;

    public void Create() => _copyAnimation.Create();

    public void Show()
    {
        _copyAnimation.ForceHide();
        this.Follow(AuthService.Instance.PlayerId, Write);
        this.Hear(_copyButton, Copy);
    }

    public void Hide()
    {
        this.StopFollowing();
        _copyAnimation.Close();
    }

    private void Write(string? id)
    {
        var hasId = !string.IsNullOrEmpty(id);
        _id.SetText(hasId ? _format : _emptyFormat, id ?? "");
        _copyButton.Object.Active = hasId;
    }

    private void Copy()
    {
        Ambient.Platform.CopyToClipboard(AuthService.Instance.PlayerId.Value ?? "");
        _copyAnimation.Show(_copyAnimation.HideSilent);
    }
}
