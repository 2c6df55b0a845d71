using Farmstead.Cafe;
using Farmstead.Economy;
using Farmstead.Levels;
using Farmstead.Money;
using Farmstead.Ui;

namespace Farmstead.Tests;

/// <summary>
/// Somebody who has never seen the game and thinks of nothing: presses where the hand points, else on what lies about to be taken,
/// on green buttons and on the goal at the top, once there was time to look around.
/// </summary>
internal sealed class Newcomer : StartedGame
{
    private const double TimeToLookAround = 20;

    private (Level? Level, double Since) _place;

    public Newcomer() : base(isBeginner: true) => EventEar.Open((name, parameters) =>
    {
        if (name == CommonTutorialManager.StepEvent) Learned.Add((string)parameters[CommonTutorialManager.StepNameParam]);
    });

    /// <summary>Where the hand points.</summary>
    public static Vector2? Hint => ScreensManager.Instance.Object.GetBelow<CommonTutorialMaskPopup>()
        .Select(static popup => popup.PointedPlace).FirstOrDefault(static place => place is not null);

    /// <summary>The steps that the statistics heard of.</summary>
    public List<string> Learned { get; } = [];

    /// <summary>Plays until something is so, or an hour has passed.</summary>
    public bool PlayUntil(Func<bool> isReached)
    {
        for (var time = 0.0; time < 3600; time += 1)
        {
            if (isReached()) return true;
            if (FindPlace() is { } place) Hand.Click(place);
            Host.Step(8);
        }
        return false;
    }

    private Vector2? FindPlace()
    {
        if (Hint is { } hint) return hint;
        if (ScreensManager.Instance.IsUiBlocked) return null;
        var top = ScreensManager.Instance.AllVisualsIEnumeratorFromTop().First(static visual => visual is not (CommonTutorialMaskPopup or ToastPopup));
        if (top is PopupBase popup) return FindButton(popup);
        if (top is SectionsScreenBase) return Hand.MiddleOf(top.Object.Find("close")!);
        if (_place.Level != Player.Level) _place = (Player.Level, Clock.Time);
        if (Clock.Time - _place.Since < TimeToLookAround) return null;
        if (Player.Level.Object.GetBelow<IClickComponent>().Find(static thing => thing is ContentBox or TipElement) is Component present)
            return Hand.PointOf(new Vector3(present.Get<BoxCollider>()!.WorldBounds.Center, 0));
        // Behind the last goal lies the road, which the hand is to show.
        return top.Object.GetBelow<LevelQuestUiProgression>().Find(static goal => goal.Quest?.Config.Impl is not DummyQuestImpl) is { } goal
            ? Hand.MiddleOf(goal.ActionButton.Object) : null;
    }

    /// <summary>The button for what can be paid or taken, else for the way out.</summary>
    private static Vector2? FindButton(PopupBase popup)
    {
        var button = popup.Object.GetBelow<MultiButtonStateComponent>()
            .Find(static face => face is { IsActive: true } and (FreeMultiButtonStateComponent or SpendMultiButtonStateComponent { CanSpend.Result: true }))?.Object
            ?? popup.CloseButtons.LastOrDefault()?.Object ?? popup.Object.Find("go")
            // A chest opens wherever the player taps.
            ?? popup.Object.GetBelow<Button>().LastOrDefault()?.Object;
        return button is null ? null : Hand.MiddleOf(button);
    }
}
