using System.Collections;
using Farmstead.Core;
using Farmstead.Levels;
using Farmstead.Outside;
using Farmstead.Ui;

namespace Farmstead.Start;

/// <summary>The story as a film, which can be skipped.</summary>
public sealed class IntroBehaviour : Component
{
    private const string EventName = "comic_skip";

    /// <summary>Seconds in which a new picture of the story stays: the second press of two was not meant for it.</summary>
    private const float FirstLook = 0.45f;

    /// <summary>The object that holds everything that moves in the opening story.</summary>
    [Authored] private SceneObject _skeletonRoot = null!;

    [Authored] private TimelinePlayer _playable = null!;
    [Authored] private TimelineEndReceiver _endReceiver = null!;
    [Authored] private WindowMusic _music = null!;
    [Authored] private DynamicShowHideUiElementsSequence _startAnimation = new();
    [Authored] private DynamicShowHideUiElementsSequence _finishAnimation = new();
    [Authored] private Button _skipButton = null!;

    /// <summary>The group of sounds that are heard as long as the story's film.</summary>
    [Authored] private MixerGroup _soundGroup = null!;

    /// <summary>The button for a press anywhere beside the skip button, which goes on to the story's next picture.</summary>
    [Authored] private Button _pageButton = null!;

    /// <summary>Seconds at which the pictures of the story come.</summary>
    [Authored(Rising = true)] private float[] _pictureTimes = [];

    private Routine? _playRoutine;
    private Action? _callback;
    private bool _isFinishing;

    /// <summary>Seconds until the story's next picture; 0 when all are there.</summary>
    private float NextPictureTime => Array.Find(_pictureTimes, time => time > _playable.Time);

    private bool HasJustTurned => _playable.Time - Array.FindLast(_pictureTimes, time => time <= _playable.Time) < FirstLook;

    /// <param name="callback">Called once, when the opening film has ended or the player has skipped it.</param>
    public void Play(Action callback)
    {
        (_callback, _isFinishing) = (callback, false);
        _endReceiver.OnTimelineEnd += Finish;
        _startAnimation.Show();
        _music.Show();
        _playRoutine = StartRoutine(PlayFromStart());
    }

    public void Skip()
    {
        if (_isFinishing) return;
        // On the story's last picture the button begins the game, which is no skipping.
        if (NextPictureTime > 0) AnalyticsManager.Instance.SendEvent(EventName);
        Finish();
    }

    protected override void OnCreated()
    {
        _startAnimation.Create();
        _finishAnimation.Create();
        _skipButton.Clicked += Skip;
        _pageButton.Clicked += GoOn;
    }

    protected override void OnDisabled()
    {
        StopPlayback();
        _startAnimation.Close();
        _finishAnimation.Close();
    }

    private IEnumerator PlayFromStart()
    {
        yield return null;
        _playable.Time = 0;
        TimelineUtils.SwitchEnablingLikeAudio(_playable, _soundGroup);
        _playable.Play();
    }

    private void GoOn()
    {
        if (_isFinishing || HasJustTurned) return;
        if (NextPictureTime > 0) _playable.Time = NextPictureTime;
        else Finish();
    }

    private void Finish()
    {
        if (_isFinishing) return;
        _isFinishing = true;
        StopPlayback();
        _finishAnimation.Show(() =>
        {
            _skeletonRoot.Active = false;
            var callback = _callback;
            _callback = null;
            callback?.Invoke();
        });
    }

    private void StopPlayback()
    {
        _endReceiver.OnTimelineEnd -= Finish;
        _playRoutine?.Stop();
        _playable.Stop();
        _music.StopFollowing();
    }
}
