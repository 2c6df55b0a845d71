using Farmstead.Ui;

namespace Farmstead.Levels;

/// <summary>What points at things in a tutorial.</summary>
public sealed class CommonTutorialUiElement : Component
{
    /// <summary>The rectangle at the place to which the hand points; left out, the own one.</summary>
    [Authored(Own = true)] private Rectangle _rect = null!;

    /// <summary>The hand as it is seen; steps turn it and hold it away.</summary>
    [Authored] private Rectangle _content = null!;

    /// <summary>Plays as long as the hand is there.</summary>
    [Authored] private DynamicUiElementsSequence? _sequence;

    public Rectangle Rect => _rect;

    public Rectangle Content => _content;

    public void Initialize() => _sequence?.AnimateShow();

    public void Dispose() => _sequence?.Close();
}
