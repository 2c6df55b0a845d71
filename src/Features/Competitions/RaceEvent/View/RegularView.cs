using Farmstead.Core;
using Farmstead.Ui;

namespace Farmstead.Competitions;

/// <summary>
/// Lets a window tell about the present race event. The window closes with the event, and when another race begins.
/// </summary>
public sealed class RegularView : Component, IScreenComponent
{
    /// <summary>
    /// The parts of a race event's window to see and to press; variants of the window add theirs in the other list.
    /// </summary>
    [Authored] private List<RegularViewExt> _exts1 = [];

    [Authored] private List<RegularViewExt> _exts2 = [];

    public ICanvasVisual VisualRoot { get; set; } = null!;

    public void Show() => Fill(static (ext, view, entity) => ext.Show(view, entity));

    public void Close() => (VisualRoot as PopupBase)?.ClosePopup();

    /// <summary>What belongs to the other form of the window fills itself anew, unless the window is just leaving.</summary>
    protected override void OnFormChanged()
    {
        if (VisualRoot is not PopupBase { NestingIndex: >= 0 }) return;
        this.StopFollowing();
        Fill(static (ext, view, entity) => ext.ShowAgain(view, entity));
    }

    private void Fill(Action<RegularViewExt, RegularView, RegularEntity> show)
    {
        var manager = RegularCompetitionManager.Instance;
        var entity = manager.Entity.Value!;
        foreach (var ext in _exts1.Concat(_exts2)) show(ext, this, entity);
        this.Hear(manager.Entity, Close);
        this.Hear(entity.Competition, Close);
    }
}

/// <summary>
/// A part of a race event's window that shows one thing, or is one thing to press. Whatever it watches through the window's
/// view is let go when the window closes.
/// </summary>
public abstract class RegularViewExt
{
    public abstract void Show(RegularView view, RegularEntity entity);

    /// <summary>Shows the race event again in the window's other form, into which the player has just changed it.</summary>
    public virtual void ShowAgain(RegularView view, RegularEntity entity) => Show(view, entity);
}
