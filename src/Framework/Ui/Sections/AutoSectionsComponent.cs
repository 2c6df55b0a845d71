namespace Farmstead.Ui;

/// <summary>A screen that has sections.</summary>
public interface ISectionsComponent
{
    IReadOnlyList<SectionBase> Sections { get; }
}

/// <summary>A request to show a screen with tabs, which wants a certain tab of it.</summary>
public interface IShopScreenShowInfo
{
    int OpenSectionIndex { get; set; }
}

/// <summary>Opens and closes the sections together with the screen that they are on.</summary>
public sealed class AutoSectionsComponent : Component, IScreenComponent
{
    [Authored(Own = true)] private SectionsComponent _sectionsComponent = null!;

    public ICanvasVisual VisualRoot { get; set; } = null!;

    public void Show() => _sectionsComponent.Open(VisualRoot);

    public void Hide() => _sectionsComponent.Dispose();
}
