using Farmstead.Core;

namespace Farmstead.Ui;

/// <summary>A widget that is set up once, together with the screen or popup that it belongs to.</summary>
public interface IScreenComponentCreate
{
    /// <summary>The screen or popup that the widget belongs to; known as soon as the widget is created.</summary>
    ICanvasVisual VisualRoot { get; set; }

    void Create(ICanvasVisual visual)
    {
        VisualRoot = visual;
        Create();
    }

    void Create() { }
}

/// <summary>
/// A widget that lives with its screen: created with the first showing, then shown and hidden together with it.
/// </summary>
public interface IScreenComponent : IScreenComponentCreate, IFollower
{
    /// <summary>
    /// The widget's turn when its screen is shown: lower numbers come first, and what measures other widgets comes late.
    /// </summary>
    float Order => 0;

    void Show();

    void Hide() { }
}
