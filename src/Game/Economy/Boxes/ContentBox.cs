using Farmstead.Core;
using Farmstead.Effects;
using Farmstead.Levels;
using Farmstead.Ui;

namespace Farmstead.Economy;

/// <summary>A delivery that the player opens with a tap: a place to cook, or somebody who starts working here.</summary>
public sealed class ContentBox : Component, IClickComponent, IFollower
{
    /// <summary>Those that the player sees, in the order in which they came.</summary>
    private static readonly PerHost<List<ContentBox>> Closed = new();

    /// <summary>Plays when it is opened.</summary>
    [Authored] private EffectSpawner? _openEffect;

    /// <summary>How the box arrives.</summary>
    [Authored] private DynamicUiElementsSequence? _sequence;

    [Authored] private GameImpactInfo _clickImpact = new();
    [Authored] private GameImpactInfo _spawnImpact = new();

    /// <summary>Where a mark on the screen leads.</summary>
    [Authored] private WocTransformTarget? _wocTarget;

    /// <summary>Asks to open it, when it is the turn of this box: one at a time is enough.</summary>
    [Authored] private SceneObject? _hint;

    private Action? _openCallback;

    public event Action<ContentBox>? OnOpenedEvent;

    /// <summary>The player has still something to open.</summary>
    public static bool IsAnyClosed => Closed.Value.Count > 0;

    public IWocTarget? WocTarget => _wocTarget;

    /// <param name="openCallback">Takes out what is in it.</param>
    public void Initialize(Action? openCallback)
    {
        _sequence?.Create();
        _sequence?.AnimateShow();
        _openCallback = openCallback;
        _spawnImpact.Impact();
    }

    /// <summary>A tap opens the box.</summary>
    public void ProcessInputClick()
    {
        _openEffect?.Spawn();
        _clickImpact.Impact();
        _openCallback?.Invoke();
        OnOpenedEvent?.Invoke(this);
    }

    public void Dispose()
    {
        _sequence?.Close();
        // It waits for its next use, and must not keep a level that has gone.
        _openCallback = null;
    }

    protected override void OnEnabled()
    {
        Closed.Value.Add(this);
        this.Follow(CommonTutorialManager.Instance.IsTutorialInProgress, ShowHints);
    }

    protected override void OnDisabled()
    {
        this.StopFollowing();
        Closed.Value.Remove(this);
        ShowHints();
    }

    private static void ShowHints()
    {
        var boxes = Closed.Value;
        // A lesson points with a hand of its own.
        var isPointing = !CommonTutorialManager.IsCreated || !CommonTutorialManager.Instance.IsTutorialInProgress.Value;
        for (var i = 0; i < boxes.Count; i++)
            if (boxes[i]._hint is { } hint) hint.Active = isPointing && i == 0;
    }
}
