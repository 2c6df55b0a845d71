using Farmstead.Ui;

namespace Farmstead.Offers;

/// <summary>An extension of a place for offers that fits each view to it, since the same view is also shown elsewhere.</summary>
public abstract class ViewChangeListenerExt : ContainerExt
{
    public sealed override void CreateEntity(OfferView view) => SetupNewView(view);

    protected abstract void SetupNewView(OfferView view);
}

/// <summary>Gives the smaller offer beside the shown one a place of its own.</summary>
public sealed class SetupAdditionalParentPopupExt : ViewChangeListenerExt
{
    /// <summary>The object in which the smaller offer lies.</summary>
    [Authored] private SceneObject _newParent = null!;

    protected override void SetupNewView(OfferView view) => view.GetExt<SpawnAdditionalOfferViewExt>()?.SetupSpawnParent(_newParent);
}

/// <summary>Lets a text of the window say how long the offer still holds, instead of one in the offer's view.</summary>
public sealed class SetupLimiterTimerPopupExt : ViewChangeListenerExt
{
    [Authored] private TextUniversal _text = null!;

    protected override void SetupNewView(OfferView view) => view.GetExt<LimitedViewExt>()?.SetText(_text);
}

/// <summary>Lets the offer's view be as wide as its place, and lie in the middle of it.</summary>
public sealed class BannerCorrectSpawnedExt : ViewChangeListenerExt
{
    protected override void SetupNewView(OfferView view)
    {
        var rect = view.Rectangle;
        (rect.SizeDelta, rect.AnchoredPosition) = (rect.SizeDelta with { X = 0 }, Vector2.Zero);
    }
}

/// <summary>Puts the offer's view before or behind whatever else lies in the same object.</summary>
public sealed class ChangeSiblingCorrectSpawnedExt : ViewChangeListenerExt
{
    [Authored] private SiblingType _siblingType;

    /// <summary>Where among its neighbours an offer's view lies.</summary>
    public enum SiblingType
    {
        None = 0,
        First = 1,
        Last = 2,
    }

    protected override void SetupNewView(OfferView view)
    {
        if (_siblingType == SiblingType.First) view.Object.SiblingIndex = 0;
        else if (_siblingType == SiblingType.Last) view.Object.MoveToFront();
    }
}

/// <summary>Makes the place as large as the view that comes into it.</summary>
public sealed class ExpandParentCorrectSpawnedExt : ViewChangeListenerExt
{
    protected override void SetupNewView(OfferView view) => view.Object.Parent!.Rectangle!.SizeDelta = view.Rectangle.SizeDelta;
}
