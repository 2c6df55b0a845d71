using Farmstead.Core;
using Farmstead.Ui;

namespace Farmstead.Skins;

/// <summary>Makes the views for lists of clothes.</summary>
public static class SkinViews
{
    /// <summary>
    /// Takes the view of a piece of clothing from the pool, with the look that one part of the interface wants.
    /// </summary>
    /// <param name="infoTag">The place; see <see cref="SkinUiInfoTag"/>.</param>
    public static SkinView Create(SkinRewardEntity entity, SceneObject root, string infoTag, ICanvasVisual visualRoot)
    {
        var look = entity.Reward.SkinUiInfo(infoTag);
        return look.UIElement is not null
            ? Create(entity, root, look, visualRoot)
            : throw new InvalidOperationException($"{entity.Reward.FileName} has no view for \"{infoTag}\".");
    }

    public static SkinView Create(SkinRewardEntity entity, SceneObject root, SkinUiInfo look, ICanvasVisual visualRoot)
    {
        var view = PoolUtils.GetFromPool(look.UIElement!, root);
        view.Object.MoveToFront();
        view.Initialize(entity, visualRoot, look);
        return view;
    }

    /// <summary>
    /// Shows a piece of clothing in a place that is only there for it: the place's switcher is on while there is a piece.
    /// </summary>
    public static void ShowIfAny(
        SkinView place, SwitchableUiElementBase switcher, SkinRewardEntity? entity, ICanvasVisual visualRoot)
    {
        switcher.SwitchActivity(entity is not null);
        if (entity is not null) place.Initialize(entity, visualRoot);
    }

    /// <summary>
    /// Whether the player has not looked at any of these pieces alike: another one like a known piece is no news.
    /// </summary>
    public static bool IsUnseen(IReadOnlyList<SkinRewardEntity> alike) =>
        alike.Count > 0 && alike.All(static piece => piece.IsNewSkin.Value);

    /// <summary>
    /// Closes a window about a piece of clothing as soon as the player no longer has the piece: a blueprint may use it up.
    /// </summary>
    public static void CloseWithout(PopupBase window, SkinRewardEntity piece)
    {
        var store = piece.Handler;
        store.OnRemoveSkin += CloseIfGone;
        window.AtEnd(() => store.OnRemoveSkin -= CloseIfGone);

        void CloseIfGone(SkinRewardEntity removed)
        {
            if (removed == piece) window.ClosePopup();
        }
    }

    /// <summary>Gives all views in a list of clothes back to their pools.</summary>
    public static void Release(List<SkinView> views) => PoolUtils.ReturnAll(views, static view => view.Dispose());

    /// <summary>Sorts the views of clothes; equal ones keep their order.</summary>
    public static void Sort(List<SkinView> views, Comparison<SkinView> comparison)
    {
        var sorted = views.Order(Comparer<SkinView>.Create(comparison)).ToList();
        views.Clear();
        views.AddRange(sorted);
        // One of them may lie apart. All others come before the empty places.
        for (var i = views.Count - 1; i >= 0; i--) views[i].Object.SiblingIndex = 0;
    }
}
