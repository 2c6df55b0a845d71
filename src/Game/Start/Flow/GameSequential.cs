using System.Collections;
using System.Runtime.CompilerServices;
using Farmstead.Core;
using Farmstead.Levels;
using Farmstead.Services;
using Farmstead.Ui;

namespace Farmstead.Start;

/// <summary>Names the queue in which a feature's steps, such as the opening of a window, wait for their turn.</summary>
public abstract class CommonSequentialOwner
{
    public abstract ISequentialLauncher GetSequentialLauncher { get; }
}

/// <summary>A screen on which queued steps may run.</summary>
public interface ILevelScreen;

/// <summary>
/// The queue of what the game shows the player one after another while they look at the level and nothing lies above it. Steps
/// that come while a level is still starting wait until its launch step lets them through.
/// </summary>
public sealed class GameSequential : ISequentialLauncher
{
    /// <summary>Seconds that the player has between two pieces of news.</summary>
    private const double Rest = 60;

    /// <summary>
    /// Seconds without a press after which the window of a gift may come: what is pressed before it comes must still answer.
    /// </summary>
    private const double Calm = 1.5;

    /// <summary>
    /// Seconds until a window that was closed has gone for good: the press that closed it may have opened another one.
    /// </summary>
    private const float Closing = 0.2f;

    /// <summary>
    /// Seconds after a window in which the next one may come by itself. Later the player is about to press something on the farm,
    /// and a window would take that press.
    /// </summary>
    private const double Turn = 1;

    /// <summary>The same for somebody who has just arrived, and looks around first.</summary>
    private const double FirstTurn = 10;

    /// <summary>
    /// What nobody has asked for, as news, but comes before it. Some of it never comes, and must not keep its level in memory.
    /// </summary>
    private readonly ConditionalWeakTable<ISequentialExec, object?> _unasked = [];

    private double _lastNews = double.NegativeInfinity;
    private double _turnBegan;
    private double _turnEnds;
    private ISequentialExec? _launchStep;
    private bool _hasLevel;
    private bool _isLaunched;

    public GameSequential()
    {
        BaseLauncher = new DefaultSequentialLauncher("game_base") { MustWait = MustWait };
        BaseLauncher.CurrentSequential.OnOldValueRemovedEvent += step =>
        {
            if (step is not null && (step.IsNews || _unasked.Remove(step)) && step is not PopupSequentialExecBase { HasShown: false })
                _lastNews = Clock.UnscaledTime;
        };
        CanLaunch.OnValueChangedEvent += value =>
        {
            if (value) ComeBack(Turn);
            BaseLauncher.CanLaunch.Value = value;
        };
        IsGameStarted.OnValueChangedEvent += _ => Refresh();
        IsShowOn.OnValueRefreshed += Refresh;
        ScreensManager.Instance.CurrentScreen.OnValueChangedEvent += _ => Refresh();
        ScreensManager.Instance.NestingIndex.OnValueChangedEvent += _ => Refresh();
        Refresh();
    }

    public ChangeableValue<bool> CanLaunch { get; } = new();

    /// <summary>Whether the game has finished loading, and the player can play.</summary>
    public ChangeableValue<bool> IsGameStarted { get; } = new();

    /// <summary>
    /// Votes on whether the player is in the middle of something that will be over soon: news waits until then.
    /// </summary>
    public OrBoolValuesList IsPlayerBusy { get; } = new();

    /// <summary>
    /// Whether something plays that the player should see to its end, such as the feast for a finished level. All windows that
    /// would cover it wait.
    /// </summary>
    public OrBoolValuesList IsShowOn { get; } = new();

    public DefaultSequentialLauncher BaseLauncher { get; }

    /// <summary>Holds what comes up while a level starts.</summary>
    public DefaultSequentialLauncher ProxyLauncher { get; } = new("game_proxy");

    /// <summary>Takes new steps at this moment: another one while a level starts.</summary>
    public DefaultSequentialLauncher Launcher => _isLaunched ? BaseLauncher : ProxyLauncher;

    /// <summary>Whether the player's hand has not rested yet: a window that came now would take a press meant for the farm.</summary>
    public static bool IsPressing => Clock.UnscaledTime - Input.LastPressed < Calm;

    /// <summary>Whether the player looks at the level: no window lies over it, and they are not in the wardrobe.</summary>
    public static bool IsLevelSeen => ScreensManager.Instance is { CurrentScreen.Value: ILevelScreen, IsScreenCovered: false };

    /// <summary>Whether the player has just come back to the farm and not pressed anything there.</summary>
    private bool IsJustBack => CanLaunch.Value && Clock.UnscaledTime < _turnEnds && Input.LastPressed < _turnBegan;

    /// <summary>
    /// Adds a step to the queue. News that comes while a level starts does not go among the level's greetings.
    /// </summary>
    public void Add(ISequentialExec step, int index = -1) => (step.IsNews ? BaseLauncher : Launcher).Add(step, index);

    /// <summary>
    /// Adds a step that nobody has asked for, as soon as the player pauses or has closed a window, and no lesson is on.
    /// </summary>
    /// <param name="step">What the player is shown.</param>
    /// <param name="mayCome">Answers whether it may come where the player is; left out, it may everywhere.</param>
    public Routine AddInCalm(ISequentialExec step, Func<bool>? mayCome = null) =>
        DelayManager.Instance.ExecuteRoutine(AwaitCalm(step, mayCome));

    /// <summary>To be called when the player sees the farm again after a while: what has happened meanwhile may be told.</summary>
    public void Arrive() => ComeBack(FirstTurn);

    /// <summary>Shows news that has waited in the queue for long enough. To be called now and then.</summary>
    public void LookAgain() => BaseLauncher.TryLaunch();

    public bool Contains(ISequentialExec step) => BaseLauncher.Contains(step) || ProxyLauncher.Contains(step);

    public void Break(bool completely) => Launcher.Break(completely);

    public void Cancel(ISequentialExec step)
    {
        BaseLauncher.Cancel(step);
        ProxyLauncher.Cancel(step);
    }

    /// <summary>
    /// Makes the queue of what the player is shown go on in another level, whose launch comes before all that waits.
    /// </summary>
    public void SetLevel(ISequentialExec? launchStep)
    {
        LockProxy();
        _hasLevel = true;
        _launchStep = launchStep;
        if (launchStep is not null) BaseLauncher.Add(launchStep, 0);
        Refresh();
    }

    /// <summary>
    /// When the level ends, the step that runs on it is abandoned; steps that still wait are kept for the next level.
    /// </summary>
    public void RemoveLevel()
    {
        LockProxy();
        _hasLevel = false;
        if (_launchStep is not null) BaseLauncher.Cancel(_launchStep);
        _launchStep = null;
        BaseLauncher.Break(false);
        ProxyLauncher.Break(false);
        Refresh();
    }

    /// <summary>
    /// Shows the popups that had to wait until now. Run by the step at the start of the game from which on they may appear. A
    /// window that the player has opened meanwhile, such as the shop, is not covered.
    /// </summary>
    public IEnumerator ProcessProxy()
    {
        while (!CanLaunch.Value) yield return null;
        ProxyLauncher.CanLaunch.Value = true;
        yield return ProxyLauncher.CurrentProcess;
        _isLaunched = true;
        Arrive();
    }

    /// <summary>Lets the queue wait from now on, until a level's next launch asks for it.</summary>
    public void LockProxy()
    {
        ProxyLauncher.CanLaunch.Value = false;
        _isLaunched = false;
    }

    private IEnumerator AwaitCalm(ISequentialExec step, Func<bool>? mayCome)
    {
        while (mayCome?.Invoke() == false || (!IsJustBack && (IsPressing || ScreensManager.Instance.IsScreenCovered))
            || CommonTutorialManager.Instance.IsTutorialInProgress.Value) yield return null;
        _unasked.AddOrUpdate(step, null);
        Add(step);
    }

    /// <summary>
    /// Whether a step of the queue has to wait: news only comes where a window has just gone or a greeting has ended, but not
    /// right after other news, nor while time is short. What would be too late then comes as soon as the player pauses.
    /// </summary>
    private bool MustWait(ISequentialExec step) => step.IsNews && (!_isLaunched || !CanLaunch.Value
        || ScreensManager.Instance.IsScreenCovered || !(IsJustBack || (step.IsUrgent && !IsPressing))
        || (IsPlayerBusy.Result && !step.IsUrgent) || Clock.UnscaledTime - _lastNews < Rest);

    private void ComeBack(double turn)
    {
        var back = Clock.UnscaledTime;
        DelayManager.Instance.ExecuteInTimeUnscaled(Closing, () =>
        {
            if (Input.LastPressed > back) return;
            _turnBegan = Clock.UnscaledTime;
            _turnEnds = _turnBegan + turn;
            LookAgain();
        });
    }

    private void Refresh() => CanLaunch.Value = IsGameStarted.Value && _hasLevel && !IsShowOn.Result
        && ScreensManager.Instance is { CurrentScreen.Value: ILevelScreen, NestingIndex.Value: 0 };
}
