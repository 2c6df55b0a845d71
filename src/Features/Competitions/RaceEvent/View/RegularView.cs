using Farmstead.Core;
using Farmstead.Ui;

namespace Farmstead.Competitions;

/// <summary>Lets a window tell about the event of these days. It closes with the event, and when another race begins.</summary>
public sealed class RegularView : Component, IScreenComponent
{
    /// <summary>What there is to see and to press; variants add theirs in the other list.</summary>
    [Authored] private List<RegularViewExt> _exts1 = [];

    [Authored] private List<RegularViewExt> _exts2 = [];

    public ICanvasVisual VisualRoot { get; set; } = null!;

    public void Show()
    {
        var manager = RegularCompetitionManager.Instance;
        var entity = manager.Entity.Value!;
        foreach (var ext in _exts1.Concat(_exts2)) ext.Show(this, entity);
        this.Hear(manager.Entity, Close);
        this.Hear(entity.Competition, Close);
    }

    public void Close() => (VisualRoot as PopupBase)?.ClosePopup();
}

/// <summary>Shows one thing of an event, or is one thing to press. What it follows by the view ends with the window.</summary>
public abstract class RegularViewExt
{
    public abstract void Show(RegularView view, RegularEntity entity);
}
