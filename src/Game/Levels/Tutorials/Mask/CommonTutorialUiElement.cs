using Farmstead.Ui;

namespace Farmstead.Levels;

/// <summary>The hand or arrow that points at things in a tutorial.</summary>
public sealed class CommonTutorialUiElement : Component
{
    /// <summary>The rectangle at the place to which the tutorial's hand points; left out, the one on the same object.</summary>
    [Authored(Own = true)] public Rectangle Rect { get; private set; } = null!;

    /// <summary>The picture of the tutorial's hand; steps turn it and hold it away.</summary>
    [Authored] public Rectangle Content { get; private set; } = null!;

    /// <summary>Plays as long as the tutorial's hand is there.</summary>
    [Authored] private DynamicUiElementsSequence? _sequence;

    public void Initialize() => _sequence?.AnimateShow();

    public void Dispose() => _sequence?.Close();
}
