using Farmstead.Core;

namespace Farmstead.Ui;

/// <summary>A component that is set up once with the screen or popup that it belongs to.</summary>
public interface IScreenComponentCreate
{
    /// <summary>The screen or popup around the component; known from the creation on.</summary>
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
