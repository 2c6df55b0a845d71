using Farmstead.Ui;

namespace Farmstead.Offers;

/// <summary>Something that is sold, as the statistics see it.</summary>
public interface IShopUiElement
{
    /// <summary>The window in which it is sold.</summary>
    ICanvasVisual VisualRoot { get; }

    string Id { get; }

    string Category { get; }

    /// <summary>How it was paid.</summary>
    string PurchaseType { get; }

    /// <summary>How far it is, where that matters.</summary>
    int Progress => -1;
}
