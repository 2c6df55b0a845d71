using Farmstead.Effects;
using Farmstead.Levels;
using Farmstead.Services;
using Farmstead.Start;
using Farmstead.Ui;

namespace Farmstead.Economy;

/// <summary>A delivery that the player opens with a tap: a place to cook, or somebody who starts working here.</summary>
public sealed class ContentBox : Component, IClickComponent
{
    private static readonly PerHost<List<ContentBox>> Closed = new();

    /// <summary>Seconds until the next box opens by itself: nobody has to press each of them.</summary>
    private const float Pause = 0.35f;

    /// <summary>
    /// Seconds in sight after which a delivery opens by itself, for players who do not notice it; 0 waits for the player.
    /// </summary>
    [Authored] private float _patience;

    [Authored] private EffectSpawner? _openEffect;

    /// <summary>Plays when the delivery arrives.</summary>
    [Authored] private DynamicUiElementsSequence? _sequence;

    [Authored] private GameImpactInfo _clickImpact = new();
    [Authored] private GameImpactInfo _spawnImpact = new();

    /// <summary>What a mark on the screen points to.</summary>
    [Authored] private WocTransformTarget? _wocTarget;

    /// <summary>What is seen of the parcel while no other one lies on it.</summary>
    [Authored] private SceneObject? _parcel;

    /// <summary>Points at the parcel while the player can do nothing better than open it.</summary>
    [Authored] private CommonConditionManualComponent? _hint;

    /// <summary>Takes the delivery's place when it has opened behind a window.</summary>
    [Authored] private LateParcel? _lateParcel;

    [Authored(Own = true)] private BoxCollider _collider = null!;

    private Action? _openCallback;
    private float _seenFor;

    public event Action<ContentBox>? OnOpenedEvent;

    public static bool IsAnyClosed => Closed.Value.Count > 0;

    public IWocTarget? WocTarget => _wocTarget;

    public bool IsClosed => _openCallback is not null;

    /// <summary>Whether a window hides it, so that opening it would be missed.</summary>
    private static bool IsHidden => ScreensManager.Instance.IsPopupShowed<SuccessOpenPopup>();

    /// <param name="openCallback">Called when the box is opened, to take out what is in it.</param>
    public void Initialize(Action? openCallback)
    {
        SwitchSeen(true);
        _sequence?.Create();
        _sequence?.AnimateShow();
        (_openCallback, _seenFor) = (openCallback, 0);
        _hint?.Initialize();
        _spawnImpact.Impact();
    }

    /// <summary>Opens the delivery, and then all others that wait, one after another.</summary>
    public void ProcessInputClick()
    {
        Open();
        DelayManager.Instance.ExecuteInTime(Pause, OpenNext);
    }

    /// <summary>Opens this box and leaves the others closed.</summary>
    public void Open()
    {
        if (!IsHidden)
        {
            _openEffect?.Spawn();
            _clickImpact.Impact();
        }
        _openCallback?.Invoke();
        OnOpenedEvent?.Invoke(this);
    }

    /// <summary>Lets the player see later what has come out just now, if a window hides it.</summary>
    public void ShowLater(StationEntity content)
    {
        if (IsHidden && _lateParcel is not null)
            _lateParcel.Instantiate(Transform.Position, Quaternion.Identity, Transform.Parent!.Object).Hide(content.Skeleton);
    }

    public void Dispose()
    {
        _sequence?.Close();
        _hint?.Dispose();
        // A box that is put away for later use must not keep a level in memory that has ended.
        _openCallback = null;
    }

    /// <summary>Shows or hides the parcel. Hidden, it leaves its place in a pile to the next one.</summary>
    public void SwitchSeen(bool isSeen)
    {
        _parcel?.Active = isSeen;
        _collider.Enabled = isSeen;
    }

    protected override void OnUpdate()
    {
        if (_patience <= 0 || !IsClosed || ScreensManager.Instance.IsScreenCovered) return;
        if ((_seenFor += Clock.UnscaledDelta) >= _patience && GameSequential.IsLevelSeen) ProcessInputClick();
    }

    private static void OpenNext() => Closed.Value.Find(static box => box.IsClosed)?.ProcessInputClick();

    protected override void OnEnabled() => Closed.Value.Add(this);

    protected override void OnDisabled() => Closed.Value.Remove(this);
}
