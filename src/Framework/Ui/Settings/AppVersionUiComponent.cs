/*
 * Puts the version of this class's own assembly into a text on creation; showing the screen leaves
 * it alone.
 */
namespace Farmstead.Ui;

/// <summary>Writes the version of the game.</summary>
public sealed class AppVersionUiComponent : Component, IScreenComponent
{
    [Authored(Own = true)] private TextUniversal _text = null!;
    [Authored(Text = true)] private string _textFormat = "{0}";

    public ICanvasVisual VisualRoot { get; set; } = null!;

    public void Create() => _text.SetText(_textFormat, GetType().Assembly.GetName().Version!.ToString(3));

    public void Show() { }
}
