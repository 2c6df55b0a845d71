using Farmstead.Festival;
using Farmstead.Money;
using Farmstead.Ui;

namespace Farmstead.Trials;

/// <summary>
/// Knows what a player does about races and festivals: joins, takes the prize, and starts a festival when the tickets suffice.
/// </summary>
internal static class Events
{
    /// <summary>
    /// The buttons that lead on in the windows of a race, by their names; all other buttons only explain something.
    /// </summary>
    private static readonly string[] Onward = ["join", "begin", "open", "collect", "go"];

    /// <summary>The way to a race that waits for the player, or to a festival that could be started.</summary>
    public static SceneObject? FindButton(Sight sight, bool withFestivals) =>
        Gifts.FindRaceButton(sight)
        ?? (withFestivals && FestivalManager.Instance is { ActiveCount.Value: 0 } festivals
            && festivals.Entities.Any(static festival => festival.IsNotification.Value)
            ? sight.FindButton("festival") : null);

    /// <summary>The things that a festival lets the player catch.</summary>
    public static SceneObject? FindCatch(Sight sight) => FestivalManager.Instance.ActiveCount.Value == 0 ? null
        : sight.Things.FirstOrDefault(static thing =>
            (thing.Get<BalloonView>() is not null || thing.Get<VipPlacementView>() is not null)
            && Sight.FindPoint(thing) is not null);

    /// <summary>The button to press in a race; none while there is only something to watch.</summary>
    public static SceneObject? ChooseInRace(PopupBase popup, Sight sight) =>
        sight.Things.FirstOrDefault(thing => Onward.Contains(thing.Name) && thing.IsBelow(popup.Object))
        ?? popup.CloseButtons.LastOrDefault()?.Object;

    /// <summary>Starts the festival for which the player has most tickets, then leaves.</summary>
    public static SceneObject Choose(FestivalMainPopup festivals, Sight sight) =>
        (FestivalManager.Instance.ActiveCount.Value > 0 ? null : sight.Things.Where(static thing =>
            thing.GetAbove<FestivalEntityView>() is not null && thing.Get<MultiButtonStateComponent>()
                is SpendMultiButtonStateComponent { IsActive: true, CanSpend.Result: true }
                or FreeMultiButtonStateComponent { IsActive: true })
            .MaxBy(static thing => thing.GetAbove<FestivalEntityView>()!.Entity.Exts.GetExt<TicketEntityExt>()?.Handler.Balance))
        ?? festivals.CloseButtons[^1].Object;
}
