using Farmstead.Effects;
using Farmstead.Levels;
using Farmstead.Services;
using Farmstead.Ui;

namespace Farmstead.Economy;

/// <summary>A delivery that the player opens with a tap: a place to cook, or somebody who starts working here.</summary>
public sealed class ContentBox : Component, IClickComponent
{
    /// <summary>The closed delivery boxes in the level that the player has not opened yet.</summary>
    private static readonly PerHost<List<ContentBox>> Closed = new();

    /// <summary>
    /// Seconds after the player has opened a box until the next one opens by itself: nobody has to press each of them.
    /// </summary>
    private const float Pause = 0.35f;

    /// <summary>The effect that appears when the delivery box is opened.</summary>
    [Authored] private EffectSpawner? _openEffect;

    /// <summary>The animation with which a box arrives in the level.</summary>
    [Authored] private DynamicUiElementsSequence? _sequence;

    [Authored] private GameImpactInfo _clickImpact = new();
    [Authored] private GameImpactInfo _spawnImpact = new();

    /// <summary>The delivery box as the target of the mark on the screen that points to it.</summary>
    [Authored] private WocTransformTarget? _wocTarget;

    /// <summary>What is seen of a delivery box while no other parcel lies on it.</summary>
    [Authored] private SceneObject? _parcel;

    /// <summary>The hand that points at a closed delivery box while the player can do nothing better than open it.</summary>
    [Authored] private CommonConditionManualComponent? _hint;

    /// <summary>
    /// The parcel that stands in the place of a delivery box which has opened behind the congratulation on a station.
    /// </summary>
    [Authored] private LateParcel? _lateParcel;

    /// <summary>The part of the delivery box that hears the taps.</summary>
    [Authored(Own = true)] private BoxCollider _collider = null!;

    private Action? _openCallback;

    public event Action<ContentBox>? OnOpenedEvent;

    /// <summary>Whether there is a delivery box that the player has not opened yet.</summary>
    public static bool IsAnyClosed => Closed.Value.Count > 0;

    public IWocTarget? WocTarget => _wocTarget;

    /// <summary>Whether the delivery box in the level is still closed.</summary>
    public bool IsClosed => _openCallback is not null;

    /// <summary>Whether the box of a new helper lies outside what the player sees, so that opening it would be missed.</summary>
    private static bool IsHidden => ScreensManager.Instance.IsPopupShowed<SuccessOpenPopup>();

    /// <param name="openCallback">Called when the box is opened, to take out what is in it.</param>
    public void Initialize(Action? openCallback)
    {
        SwitchSeen(true);
        _sequence?.Create();
        _sequence?.AnimateShow();
        _openCallback = openCallback;
        _hint?.Initialize();
        _spawnImpact.Impact();
    }

    /// <summary>A tap on a delivered box opens it, and then all others that wait, one after another.</summary>
    public void ProcessInputClick()
    {
        Open();
        DelayManager.Instance.ExecuteInTime(Pause, OpenNext);
    }

    /// <summary>
    /// Opens this delivery, with a place to cook or a new worker in it, and leaves the other deliveries closed.
    /// </summary>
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

    /// <summary>Lets the player see later what has come out of the delivery box just now, if a window hides it.</summary>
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

    /// <summary>
    /// Shows the delivery box or hides it, so that the next parcel of a pile can be seen and tapped in its place.
    /// </summary>
    public void SwitchSeen(bool isSeen)
    {
        _parcel?.Active = isSeen;
        _collider.Enabled = isSeen;
    }

    private static void OpenNext() => Closed.Value.Find(static box => box.IsClosed)?.ProcessInputClick();

    protected override void OnEnabled() => Closed.Value.Add(this);

    protected override void OnDisabled() => Closed.Value.Remove(this);
}
