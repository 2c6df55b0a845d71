using Farmstead.Core;

namespace Farmstead.Ui;

/// <summary>Adds behaviour to a screen or popup: created once with it, initialised at each show, disposed at each hide.</summary>
public abstract class CanvasVisualExt : OwnedPart<CanvasVisualBase>
{
    public CanvasVisualBase Visual => Owner;
}
