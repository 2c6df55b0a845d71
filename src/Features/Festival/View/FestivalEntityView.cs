using Farmstead.Core;
using Farmstead.Ui;

namespace Farmstead.Festival;

/// <summary>Shows one festival.</summary>
public sealed class FestivalEntityView : BoundView<FestivalEntityView, FestivalEntity, FestivalEntityViewExt>;

/// <summary>A part of a festival's view that shows one thing about it.</summary>
public abstract class FestivalEntityViewExt : OwnedPart<FestivalEntityView>
{
    public FestivalEntityView View => Owner;

    protected FestivalEntity Entity => View.Entity;
}
