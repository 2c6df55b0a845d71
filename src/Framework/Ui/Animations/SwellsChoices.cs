namespace Farmstead.Ui;

/// <summary>
/// Lies beside a window that only closes with a choice. A press there makes the choices swell, so that the player sees them.
/// </summary>
public sealed class SwellsChoices : Component, IPointerClick
{
    [Authored] private List<Springy> _choices = [];

    public void OnPointerClick(PointerRecord pointer)
    {
        foreach (var choice in _choices) choice.Swell();
    }
}
