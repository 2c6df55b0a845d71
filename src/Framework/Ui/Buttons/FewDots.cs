using Farmstead.Core;
using Farmstead.Life;

namespace Farmstead.Ui;

/// <summary>
/// Lets two of the dots that mark news be seen at a time on everything below its object, or one beside another mark, however
/// many buttons have news. The next one has its turn when there is no longer any news behind one of them, or that was followed
/// or left alone for a while; some stay until they are followed. Whoever comes back to the game begins with the presents. What
/// the player has paid for keeps its mark meanwhile.
/// </summary>
public sealed class FewDots : Component, IScreenComponent
{
    /// <summary>
    /// Seconds after the player's return in which waiting news become known little by little. They begin when the player has
    /// closed what greets them: only then can the money of a night pay for anything.
    /// </summary>
    private const double Settling = 2.5;

    private const int MostDots = 2;

    /// <summary>Seconds for which a dot may be left alone before another button has its turn.</summary>
    [Authored] private float _patience = 60;

    /// <summary>
    /// The button whose dot for news is shown before the dots of all others, until the player has pressed it.
    /// </summary>
    [Authored] private IndicatorComponent? _first;

    /// <summary>
    /// Buttons that lead to gifts, or to what a night has paid for: their dots come before those of other things, in this order,
    /// and a look alone does not end their turn.
    /// </summary>
    [Authored] private List<IndicatorComponent> _presents = [];

    /// <summary>While these conditions hold, the second dot for news can be on a button that leads to no gift.</summary>
    [Authored] private List<CommonConditionBase> _secondConditions = [];

    private readonly List<IndicatorComponent> _indicators = [];

    /// <summary>The buttons that have a dot for news, and since when.</summary>
    private readonly List<(IndicatorComponent Indicator, double Since)> _shown = [];

    /// <summary>When each button last had its turn.</summary>
    private readonly Dictionary<IndicatorComponent, double> _turns = [];

    /// <summary>The buttons that the player has pressed since their news began.</summary>
    private readonly HashSet<IndicatorComponent> _followed = [];

    private double _returnedAt;

    public ICanvasVisual VisualRoot { get; set; } = null!;

    public void Show()
    {
        _indicators.Clear();
        // Buttons below another FewDots, such as on a sheet that folds out, have their news marks looked after by that one.
        _indicators.AddRange(Object.GetBelow<IndicatorComponent>(includeInactive: true)
            .Where(indicator => indicator.Object.GetAbove<FewDots>() == this)
            .OrderBy(indicator => _presents.IndexOf(indicator) is >= 0 and var place ? place : _presents.Count));
        foreach (var indicator in _indicators)
        {
            this.Hear(indicator.IsNotification, Refresh);
            if (indicator.Get<ButtonBase>() is { } button) HearPress(button, indicator);
        }
        this.HearReturn(Return);
        this.EverySecond(Refresh);
        Return();
    }

    private static bool IsSeen(IndicatorComponent indicator) =>
        indicator.IsNotification.Value && indicator.Object.ActiveInHierarchy;

    /// <summary>Whether a button has news and takes its turn.</summary>
    private static bool IsWaiting(IndicatorComponent indicator) => !indicator.IsLasting && IsSeen(indicator);

    private bool IsPresent(IndicatorComponent indicator) => _presents.Contains(indicator);

    private bool IsShown(IndicatorComponent indicator)
    {
        foreach (var dot in _shown)
            if (dot.Indicator == indicator) return true;
        return false;
    }

    private void HearPress(ButtonBase button, IndicatorComponent indicator)
    {
        button.OnClickedEvent += PassOn;
        this.AtEnd(() => button.OnClickedEvent -= PassOn);

        void PassOn()
        {
            _followed.Add(indicator);
            var place = IsPresent(indicator) ? -1 : _shown.FindIndex(dot => dot.Indicator == indicator);
            if (place < 0) return;
            _shown[place] = (indicator, double.NegativeInfinity);
            Refresh();
        }
    }

    private void Return()
    {
        _returnedAt = Clock.UnscaledTime;
        Refresh();
    }

    private void Refresh()
    {
        if (Clock.UnscaledTime - _returnedAt < Settling)
        {
            if (ScreensManager.Instance.IsScreenCovered) _returnedAt = Clock.UnscaledTime;
            _shown.Clear();
            _turns.Clear();
        }
        _followed.RemoveWhere(static indicator => !IsWaiting(indicator));
        // Beside a button with a lasting mark, one news dot remains for the other buttons, which take turns.
        var most = _indicators.Exists(static indicator => indicator.IsLasting && IsSeen(indicator)) ? 1 : MostDots;
        var room = CommonConditionsUtils.IsConditionsSuccess(_secondConditions) ? most : 1;
        for (var i = _shown.Count - 1; i >= 0; i--)
            if (i >= (IsPresent(_shown[i].Indicator) ? most : room) || !IsWaiting(_shown[i].Indicator)) _shown.RemoveAt(i);
        LetFirstIn(room);
        LetPresentsIn(most);
        for (var i = _shown.Count - 1; i >= 0; i--)
            if (Clock.UnscaledTime - _shown[i].Since >= _patience && FindNext() is { } next) Replace(i, next);
        while (_shown.Count < room && FindNext() is { } next) Mark(next, _shown.Count);
        foreach (var indicator in _indicators) indicator.IsHeldBack = !indicator.IsLasting && !IsShown(indicator);
    }

    private void LetFirstIn(int room)
    {
        if (_first is null || !IsWaiting(_first) || !Stays(_first) || IsShown(_first)) return;
        if (_shown.Count >= room) _shown.RemoveAt(_shown.Count - 1);
        Mark(_first, 0);
    }

    /// <summary>Gives new gifts a dot at once: they do not wait behind something that is for sale.</summary>
    private void LetPresentsIn(int most)
    {
        while (_presents.Find(IsNews) is { } present)
        {
            var place = _shown.FindLastIndex(dot => !Stays(dot.Indicator) && !IsPresent(dot.Indicator));
            if (place >= 0) Replace(place, present);
            else if (_shown.Count < most) Mark(present, _shown.Count);
            else return;
        }
    }

    /// <summary>
    /// Whether a gift waits behind a button without a dot that had its last one so long ago that others have had theirs.
    /// </summary>
    private bool IsNews(IndicatorComponent present) => IsWaiting(present) && !IsShown(present)
        && Clock.UnscaledTime - _turns.GetValueOrDefault(present, double.NegativeInfinity) > 2 * _patience;

    private void Replace(int place, IndicatorComponent next)
    {
        if (Stays(_shown[place].Indicator)) return;
        _shown.RemoveAt(place);
        Mark(next, place);
    }

    private void Mark(IndicatorComponent indicator, int place)
    {
        _shown.Insert(place, (indicator, Clock.UnscaledTime));
        _turns[indicator] = Clock.UnscaledTime;
    }

    /// <summary>
    /// The button that bears a notification dot next: the one whose last turn is longest ago, so that none waits for ever behind
    /// one whose news never end.
    /// </summary>
    private IndicatorComponent? FindNext()
    {
        IndicatorComponent? next = null;
        foreach (var indicator in _indicators)
            if (IsWaiting(indicator) && !IsShown(indicator)
                && (next is null || LastTurnOf(indicator) < LastTurnOf(next))) next = indicator;
        return next;
    }

    private double LastTurnOf(IndicatorComponent indicator) =>
        Stays(indicator) ? double.NegativeInfinity : _turns.GetValueOrDefault(indicator, double.NegativeInfinity);

    /// <summary>Whether no other button may take its dot, since the player has not followed it yet.</summary>
    private bool Stays(IndicatorComponent indicator) =>
        (indicator == _first || indicator.StaysUntilPressed) && !_followed.Contains(indicator);
}
