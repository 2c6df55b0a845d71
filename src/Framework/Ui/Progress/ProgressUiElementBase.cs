namespace Farmstead.Ui;

/// <summary>A widget that shows the progress of something, from 0 to 1.</summary>
public abstract class ProgressUiElementBase : Component, IScreenComponent
{
    public ICanvasVisual VisualRoot { get; set; } = null!;

    public virtual void Create() { }

    public virtual void Show() { }

    public virtual void Hide() { }

    public abstract void ApplyProgress(float progress);
}

/// <summary>Shows progress by filling a picture.</summary>
public sealed class ImageProgressUiElement : ProgressUiElementBase
{
    /// <summary>The picture that is filled; left out, the one on this same object.</summary>
    [Authored(Own = true)] private Image _progressImage = null!;

    public override void ApplyProgress(float progress) => _progressImage.Amount = progress;
}

/// <summary>Shows progress by the colour of a picture or text.</summary>
public sealed class ColorProgressUiElement : ProgressUiElementBase
{
    /// <summary>What changes its colour; left out, the picture or text on this same object.</summary>
    [Authored(Own = true)] private Drawable _graphics = null!;

    [Authored] private Gradient _gradient = new();

    public override void ApplyProgress(float progress) => _graphics.Color = _gradient.Evaluate(progress);
}

/// <summary>Writes the progress in percent.</summary>
public sealed class TextProgressUiElement : ProgressUiElementBase
{
    /// <summary>The text that tells the progress; left out, the one on this same object.</summary>
    [Authored(Own = true)] private TextUniversal _progressText = null!;

    /// <summary>The text of a progress: {0} is the number of percent.</summary>
    [Authored] private string _textFormat = "{0}%";

    public override void ApplyProgress(float progress) => _progressText.SetText(_textFormat, (int)MathF.Round(progress * 100));
}

/// <summary>Shows how far something is by several widgets at once.</summary>
public sealed class GroupProgressUiElement : ProgressUiElementBase
{
    [Authored] private List<ProgressUiElementBase> _progress = [];

    public override void ApplyProgress(float progress)
    {
        foreach (var element in _progress) element.ApplyProgress(progress);
    }
}

/// <summary>Shows progress by moving an object along a way.</summary>
public abstract class AnchoredProgressUiElement : ProgressUiElementBase
{
    /// <summary>The rectangle that moves along with the shown progress; left out, the component's own rectangle.</summary>
    [Authored(Own = true)] public Rectangle Point { get; private set; } = null!;

    /// <summary>A rectangle as long as the whole way.</summary>
    [Authored] public Rectangle Root { get; private set; } = null!;
}

/// <summary>Moves an object from left to right with the progress.</summary>
public sealed class XAnchoredProgressUiElement : AnchoredProgressUiElement
{
    public override void ApplyProgress(float progress) =>
        Point.AnchoredPosition = Point.AnchoredPosition with { X = Root.Size.X * progress };
}

/// <summary>Shows progress by switching an object on as soon as there is any.</summary>
public sealed class BegunProgressUiElement : ProgressUiElementBase
{
    [Authored] private SceneObject _shown = null!;

    public override void ApplyProgress(float progress) => _shown.Active = progress > 0;
}
