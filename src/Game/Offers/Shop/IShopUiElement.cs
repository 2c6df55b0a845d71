using Farmstead.Ui;

namespace Farmstead.Offers;

/// <summary>Something that is sold, as the statistics see it.</summary>
public interface IShopUiElement
{
    /// <summary>The window in which it is sold.</summary>
    ICanvasVisual VisualRoot { get; }

    string Id { get; }

    string Category { get; }

    /// <summary>How the element was paid, for the statistics.</summary>
    string PurchaseType { get; }

    /// <summary>How far the element is, for the statistics, where that matters.</summary>
    int Progress => -1;
}
