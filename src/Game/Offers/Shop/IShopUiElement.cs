using Farmstead.Ui;

namespace Farmstead.Offers;

/// <summary>A thing that is sold, as the statistics see it.</summary>
public interface IShopUiElement
{
    /// <summary>The window in which this thing of the shop is sold.</summary>
    ICanvasVisual VisualRoot { get; }

    /// <summary>What the player sees of the thing for sale.</summary>
    SceneObject Object { get; }

    string Id { get; }

    string Category { get; }

    /// <summary>How the sold thing was paid, for the statistics.</summary>
    string PurchaseType { get; }

    /// <summary>How far the thing that the shop has sold has come, for the statistics, where that matters.</summary>
    int Progress => -1;
}
