using Farmstead.Core;
using Farmstead.Ui;

namespace Farmstead.Offers;

/// <summary>A view that is told which part of the shop's tab it shows.</summary>
public interface ISectionViewRoot
{
    SectionEntity SectionEntity { get; set; }
}

/// <summary>Things that the shop sells, side by side.</summary>
public sealed class SectionListElementsViewContainer : Component, IScreenComponent, ISectionViewRoot
{
    /// <summary>Holds the views of the things for sale; left out, the one that this component is on.</summary>
    [Authored] private SceneObject? _elementsRoot;

    private readonly List<ShopUiElement> _listViews = [];

    public ICanvasVisual VisualRoot { get; set; } = null!;

    public SectionEntity SectionEntity { get; set; } = null!;

    public void Show()
    {
        if (SectionEntity is not ListElementsSectionEntity list) return;
        foreach (var config in list.Elements)
        {
            var view = config.CreateView(_elementsRoot ?? Object);
            view.Object.MoveToFront();
            _listViews.Add(view);
            view.Initialize(config, VisualRoot);
        }
    }

    public void Hide()
    {
        PoolUtils.ReturnAll(_listViews, static view => view.Dispose());
    }

    /// <summary>Finds the view of a thing for sale; none while it is not shown.</summary>
    public ShopUiElement? GetView(ShopElementConfig config) => _listViews.Find(view => view.ElementConfig == config);
}
