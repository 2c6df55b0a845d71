namespace Farmstead.Ui;

/// <summary>Keeps a second press from hitting what has taken the place of the first one's button.</summary>
public static class RestingButtons
{
    /// <summary>Seconds after a present, whose place may be taken by something with a price.</summary>
    public const float AfterPresent = 2;

    /// <summary>For a moment nothing on this object can be pressed. Everything beside it answers at once.</summary>
    public static void RestFor(this SceneObject place, float seconds = 0.6f)
    {
        var group = place.Get<CanvasGroup>() ?? place.Add<CanvasGroup>();
        group.Interactable = false;
        Tween.Wait(seconds, () => group.Interactable = true).InRealTime();
    }
}
