using Farmstead.Core;
using Farmstead.Life;

namespace Farmstead.Ui;

/// <summary>
/// Lets one dot at a time be seen on everything below it, however many buttons have news. The next one has its turn when there is
/// no longer any news behind the last one, or that was followed or left alone for a while. Whoever comes back to the game begins with
/// the first one.
/// </summary>
public sealed class OneDot : Component, IScreenComponent
{
    /// <summary>Seconds for which a dot is left alone before another one has its turn.</summary>
    [Authored] private float _patience = 60;

    /// <summary>Has its turn before all others, until it is followed.</summary>
    [Authored] private IndicatorComponent? _first;

    private readonly List<IndicatorComponent> _indicators = [];
    private int _shown = -1;
    private double _since;
    private bool _isFirstFollowed;

    public ICanvasVisual VisualRoot { get; set; } = null!;

    /// <summary>What is marked; none while there is no news.</summary>
    public IndicatorComponent? Shown => _shown < 0 ? null : _indicators[_shown];

    public void Show()
    {
        _shown = -1;
        _indicators.Clear();
        // What lies on a sheet of its own has a dot of its own.
        _indicators.AddRange(Object.GetBelow<IndicatorComponent>(includeInactive: true)
            .Where(indicator => indicator.Object.GetAbove<OneDot>() == this));
        foreach (var indicator in _indicators)
        {
            indicator.IsHeldBack = true;
            this.Hear(indicator.IsNotification, Refresh);
            if (indicator.Get<ButtonBase>() is { } button) HearPress(button, indicator);
        }
        var game = MainGameBehaviour.Instance;
        game.ApplicationPauseEvent += OnPause;
        this.AtEnd(() => game.ApplicationPauseEvent -= OnPause);
        this.EverySecond(Refresh);
        Refresh();
    }

    private static bool IsWaiting(IndicatorComponent indicator) =>
        indicator.IsNotification.Value && indicator.Object.ActiveInHierarchy;

    private void HearPress(ButtonBase button, IndicatorComponent indicator)
    {
        button.OnClickedEvent += PassOn;
        this.AtEnd(() => button.OnClickedEvent -= PassOn);

        void PassOn()
        {
            _isFirstFollowed |= indicator == _first;
            if (Shown == indicator) _since = double.NegativeInfinity;
        }
    }

    private void OnPause(bool isPaused)
    {
        if (isPaused) return;
        Shown?.IsHeldBack = true;
        _shown = -1;
        Refresh();
    }

    private void Refresh()
    {
        var isFirstWaiting = _first is not null && IsWaiting(_first);
        _isFirstFollowed &= isFirstWaiting;
        var isFirstsTurn = isFirstWaiting && !_isFirstFollowed;
        if (!isFirstsTurn && Shown is { } shown && IsWaiting(shown) && Clock.UnscaledTime - _since < _patience) return;
        var next = isFirstsTurn ? _indicators.IndexOf(_first!) : FindNext();
        _since = Clock.UnscaledTime;
        if (next == _shown) return;
        Shown?.IsHeldBack = true;
        _shown = next;
        Shown?.IsHeldBack = false;
    }

    /// <summary>In turn, so that none waits for ever behind one that never ends.</summary>
    private int FindNext()
    {
        for (var i = 1; i <= _indicators.Count; i++)
        {
            var index = (Math.Max(_shown, -1) + i) % _indicators.Count;
            if (IsWaiting(_indicators[index])) return index;
        }
        return -1;
    }
}
