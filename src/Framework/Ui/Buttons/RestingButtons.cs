namespace Farmstead.Ui;

/// <summary>Keeps a second press from hitting what has taken the place of the first one's button.</summary>
public static class RestingButtons
{
    /// <summary>How long buttons rest after a present, in seconds.</summary>
    private const float AfterPresent = 1;

    /// <summary>Seconds after a press in which the next one belongs to the same row.</summary>
    public const double Row = 2;

    /// <summary>How opaque a button is that rests for long.</summary>
    private const float Pale = 0.5f;

    /// <summary>Lets no button on this object answer for a moment. Everything beside it answers at once.</summary>
    public static void RestFor(this SceneObject place, float seconds = 0.6f)
    {
        var group = GroupOf(place);
        group.Interactable = false;
        Tween.Wait(seconds, () => group.Interactable = true).InRealTime();
    }

    /// <summary>
    /// Lets the buttons rest where a present was just taken: an offer with a price that takes its place stays pale until it can
    /// be pressed.
    /// </summary>
    public static void RestAfterPresent(this SceneObject place)
    {
        place.RestFor(AfterPresent);
        var group = GroupOf(place);
        group.Alpha = Pale;
        Tween.Wait(AfterPresent, () => group.Alpha = 1).InRealTime();
    }

    /// <summary>Lets the buttons rest until the player pauses, who has pressed on without seeing them come.</summary>
    public static void RestInRow(this SceneObject place)
    {
        var group = GroupOf(place);
        var isOver = Clock.UnscaledTime - Input.LastPressed >= Row;
        (group.Interactable, group.Alpha) = (isOver, isOver ? 1 : Pale);
        if (!isOver) Tween.Wait(0.1f, place.RestInRow).InRealTime();
    }

    private static CanvasGroup GroupOf(SceneObject place) => place.Get<CanvasGroup>() ?? place.Add<CanvasGroup>();
}
