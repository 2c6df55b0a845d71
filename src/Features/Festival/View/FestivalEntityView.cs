using Farmstead.Core;
using Farmstead.Ui;

namespace Farmstead.Festival;

/// <summary>Shows one festival.</summary>
public sealed class FestivalEntityView : BoundView<FestivalEntityView, FestivalEntity, FestivalEntityViewExt>;

/// <summary>Shows one side of a festival.</summary>
public abstract class FestivalEntityViewExt : OwnedPart<FestivalEntityView>
{
    public FestivalEntityView View => Owner;

    protected FestivalEntity Entity => View.Entity;
}
