using Farmstead.Cafe;
using Farmstead.Core;
using Farmstead.Life;
using Farmstead.Ui;

namespace Farmstead.Levels;

/// <summary>Says for a moment what a feature that has just opened is good for, unless a lesson about it does.</summary>
public sealed class FeatureNews : Component, IScreenComponent
{
    /// <summary>
    /// Quiet seconds before the news about a feature that has just opened: by then, a lesson about the feature would have
    /// begun.
    /// </summary>
    private const int SecondsForLessons = 2;

    /// <summary>How high above the lower edge of the screen news begins that has to leave its usual place.</summary>
    private const float AboveButtons = 216;

    [Authored(Own = true)] private NewsPlate _plate = null!;

    /// <summary>Holds the words of the news: it moves down where they would lie over somebody who speaks to the player.</summary>
    [Authored] private Rectangle _pill = null!;

    [Authored] private TextUniversal _words = null!;

    /// <summary>The buttons that would cover the news of a feature while they are unfolded.</summary>
    [Authored] private FoldedButtons _others = null!;

    /// <summary>The feature that has opened and may still be news.</summary>
    private FeatureDoor? _opened;

    private bool _isTold;
    private int _quietSeconds;

    public ICanvasVisual VisualRoot { get; set; } = null!;

    private static FeatureDoorsManager Doors => FeatureDoorsManager.Instance;

    public void Show()
    {
        Doors.OnPresented += Wait;
        this.AtEnd(() => Doors.OnPresented -= Wait);
        this.EverySecond(Refresh);
    }

    private void Wait(FeatureDoor door) => (_opened, _isTold, _quietSeconds) = (door, false, 0);

    private void Refresh()
    {
        if (_opened is not { } door) return;
        var isCovered = CommonTutorialManager.Instance.IsTeaching || _others.IsUnfolded
            || LocalGameManager.Instance.GameSequential.IsShowOn.Result
            // A new place is looked at first, and greets the player.
            || Level.Current is { IsTravelling: true };
        if (!Doors.IsNews(door)) End();
        else if (isCovered || ScreensManager.Instance.IsScreenCovered || (!_isTold && ToastManager.IsNoticeShown)) _quietSeconds = 0;
        else if (_isTold && !_plate.IsTelling.Value) Doors.Know(door);
        else if (!_isTold && ++_quietSeconds > SecondsForLessons) Tell(door);
        if (!isCovered || !_isTold) return;
        // A lesson's hand would cover the news of an opened feature. The news comes again if the lesson was about something
        // else.
        _isTold = false;
        _plate.End();
    }

    private void Tell(FeatureDoor door)
    {
        _isTold = true;
        _words.SetText(door.News, true);
        // Still folded up, the news has no bounds yet.
        var place = new Area(Rectangle.Position.ToVector2() - Rectangle.Pivot * Rectangle.Size, Rectangle.Size);
        _pill.AnchoredPosition = new Vector2(0, IsOverSpeaker(place) ? AboveButtons - place.Min.Y : 0);
        _plate.Tell();
    }

    private static bool IsOverSpeaker(Area place) =>
        Level.Current is { } level && Camera.Level is { } camera
        && new IIdleCharacterController?[] { level.VipDirector, level.InvestorDirector }.Any(
            visitor => visitor is { IsSpeaking: true, Character.Value: { } speaker }
                && speaker.Get<BoxCollider>() is { } body && place.Overlaps(camera.WorldToScreen(body.WorldBounds)));

    private void End()
    {
        _opened = null;
        if (_isTold) _plate.End();
    }
}
