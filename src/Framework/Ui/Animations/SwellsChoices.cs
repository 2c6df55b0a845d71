namespace Farmstead.Ui;

/// <summary>
/// Lies beside a window that only closes with a choice. Whoever presses there sees what can be chosen.
/// </summary>
public sealed class SwellsChoices : Component, IPointerClick
{
    [Authored] private List<Springy> _choices = [];

    public void OnPointerClick(PointerRecord pointer)
    {
        foreach (var choice in _choices) choice.Swell();
    }
}
