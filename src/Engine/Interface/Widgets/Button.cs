namespace Farmstead.Engine;

/// <summary>A component that can be pressed, and may refuse for the moment.</summary>
public interface IPressable
{
    bool CanBePressed { get; }
}

/// <summary>Something to click. It needs a picture on its object or below, which the pointer meets.</summary>
public class Button : Component, IPointerClick, ISubmit, IPressable
{
    [Authored] private bool _interactable = true;

    /// <summary>Each listener hears every click, also when another one fails.</summary>
    public event Action? Clicked;

    /// <summary>False: it still catches the pointer, but nothing happens.</summary>
    public bool Interactable
    {
        get => _interactable;
        set => _interactable = value;
    }

    public bool CanBePressed => IsRunning && _interactable;

    /// <summary>Raises the click by code, whether or not a player could.</summary>
    public void Click()
    {
        foreach (var listener in Clicked?.GetInvocationList() ?? [])
        {
            try
            {
                ((Action)listener)();
            }
            catch (Exception exception)
            {
                Log.Error(exception, $"A click on {Object.Path}");
            }
        }
    }

    public void OnPointerClick(PointerRecord pointer)
    {
        if (pointer.Button == PointerButton.Left && CanBePressed) Click();
    }

    public void OnSubmit(KeyEvent keys)
    {
        if (CanBePressed) Click();
    }
}
