namespace Farmstead.Engine;

/// <summary>The base of all things that answer a press: they can refuse, and they show that they were touched.</summary>
[NeedsRectangle]
public abstract class Pressable : Component
{
    /// <summary>Whether the widget answers a press; if not, it still catches the pointer, but nothing happens.</summary>
    [Authored] public bool Interactable { get; set; } = true;

    /// <summary>Whether the widget is switched on, interactable, and in no group that says otherwise.</summary>
    public bool CanBePressed
    {
        get
        {
            if (!IsRunning || !Interactable) return false;
            for (var around = Object; around is not null; around = around.Parent)
                if (around.Get<CanvasGroup>() is { IsRunning: true, Interactable: false }) return false;
            return true;
        }
    }

    /// <summary>The part of a widget that shrinks when the widget is pressed.</summary>
    private protected virtual Rectangle? Answering => Rectangle;

    protected internal override void OnCreated()
    {
        if (Answering is { } part && Get<PressResponse>() is null) Object.Add<PressResponse>().Target = part;
    }
}
