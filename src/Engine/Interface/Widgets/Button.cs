namespace Farmstead.Engine;

/// <summary>A button to click. It needs a picture on its object or below, which the pointer meets.</summary>
public class Button : Pressable, IPointerClick, ISubmit
{
    /// <summary>Raised at each click of the button: every listener hears it, also when another one fails.</summary>
    public event Action? Clicked;

    /// <summary>Clicks the button by code, whether or not a player could.</summary>
    public void Click() => Listeners.Tell(Clicked, this);

    public void OnPointerClick(PointerRecord pointer)
    {
        if (pointer.Button == PointerButton.Left && CanBePressed) Click();
    }

    public void OnSubmit(KeyEvent keys)
    {
        if (CanBePressed) Click();
    }
}
