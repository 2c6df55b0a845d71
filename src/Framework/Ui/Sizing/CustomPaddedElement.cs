using Farmstead.Core;

namespace Farmstead.Ui;

/// <summary>Tells rows and columns how large another widget wants to be, with some room added and within limits.</summary>
public abstract class CustomPaddedElement<T> : CustomResizableRect, ILayoutElement where T : Component, ILayoutElement
{
    /// <summary>
    /// The element whose wished size is taken over; without one, it is the one on this component's own object.
    /// </summary>
    [Authored(Own = true)] private T? _element;

    /// <summary>Room added to the width that a part of the interface wishes for when it is laid out.</summary>
    [Authored(Signed = true)] private float _preferredWidthPadding;

    /// <summary>The least and the largest width that a widget with added room may ask for.</summary>
    [Authored] private MinMaxFloat _preferredWidthRange = MinMaxFloat.Positive;

    /// <summary>The room that is added to the height which the measured widget asks for.</summary>
    [Authored(Signed = true)] private float _preferredHeightPadding;

    /// <summary>
    /// The least and the largest height that a part of the interface may wish for when everything is laid out.
    /// </summary>
    [Authored] private MinMaxFloat _preferredHeightRange = MinMaxFloat.Positive;

    // This element asks for the size of another element plus a margin. Its priority is higher than the other element's, whose
    // own size would win otherwise where it is the larger one.
    public int LayoutPriority => (_element?.LayoutPriority ?? 0) + 1;

    public void MeasureLayout(int axis) => _element?.MeasureLayout(axis);

    public LayoutSize GetLayoutSize(int axis)
    {
        if (_element is null) return LayoutSize.None;
        var wanted = _element.GetLayoutSize(axis);
        var preferred = axis == 0
            ? _preferredWidthRange.Clamp(wanted.Preferred + _preferredWidthPadding)
            : _preferredHeightRange.Clamp(wanted.Preferred + _preferredHeightPadding);
        return wanted with { Preferred = preferred };
    }
}

/// <summary>Asks rows and columns for as much room as a picture needs, and some more around it.</summary>
public sealed class ImageCustomPaddedElement : CustomPaddedElement<Image>;

/// <summary>Asks rows and columns for as much room as a text needs, and some more around it.</summary>
public sealed class TextLayoutElement : CustomPaddedElement<Text>;
