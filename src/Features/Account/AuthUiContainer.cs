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

    /// <summary>Somebody has signed in or out.</summary>
    public void Refresh()
    {
        Hide();
        Show();
    }
}

/// <summary>One way to sign in.</summary>
public abstract class AuthUiElement : Component, IFollower
{
    /// <summary>Drives its own widgets.</summary>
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

    protected void LogIn()
    {
        CanvasVisualUtils.SendAction(Container.VisualRoot, Provider.AnalyticsName);
        AuthService.Instance.ProcessLogin(Provider, withResult: true).Forget();
    }
}
