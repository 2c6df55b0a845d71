using Farmstead.Core;
using Farmstead.Ui;

namespace Farmstead.Cards;

/// <summary>
/// The road through a pass. It swings from side to side, with a step at each bend, and somebody drives along it.
/// </summary>
public sealed class PassRoadView : Component
{
    /// <summary>Holds the steps, which lie one below the other.</summary>
    [Authored] private SceneObject _stepsRoot = null!;

    /// <summary>Copied for each step. The road is made of these steps.</summary>
    [Authored] private PassStepView _stepPrefab = null!;

    /// <summary>The cart that drives along the road.</summary>
    [Authored] private Rectangle _driver = null!;

    /// <summary>How far the road swings out to the side in its bends.</summary>
    [Authored] private float _swing;

    /// <summary>The rows in which the road leads from left to right; without them it leads down.</summary>
    [Authored] private PassRows? _rows;

    /// <summary>How many steps are seen side by side: one scrolls by as many. With none all of them share the view.</summary>
    [Authored] private int _stepsInView;

    /// <summary>What stands at the end, in the place that the rows leave free.</summary>
    [Authored] private Rectangle? _end;

    /// <summary>
    /// The share of the way between two steps on which the cart is seen, in the middle: nearer to their numbered stones it
    /// would hide them.
    /// </summary>
    [Authored] private float _shareDriven = 0.3f;

    [Authored] private CustomScrollRect _scroll = null!;

    private readonly List<PassStepView> _steps = [];

    private int _stepToShow;
    private float _way;

    private float StepLength => _stepPrefab.Rectangle.Size.Y;

    /// <param name="stepToShow">The step, counted from 0, that is in sight at first.</param>
    public void Initialize(int stepsCount, int stepToShow)
    {
        for (var i = 0; i < stepsCount; i++) _steps.Add(PoolUtils.GetFromPool(_stepPrefab, _stepsRoot));
        _stepToShow = Math.Min(stepToShow, stepsCount - 1);
        Lay();
    }

    public void Dispose() => PoolUtils.ReturnAll(_steps);

    /// <summary>Puts the cart at a step of the road, counted from 0, and a share of the way on to the next.</summary>
    public void Go(int step, float share)
    {
        for (var i = 0; i < _steps.Count; i++) _steps[i].SwitchReached(i <= step, isNext: i == step + 1);
        _way = step + share;
        PlaceDriver();
    }

    /// <summary>Lays the road anew, for in a wide window it leads another way.</summary>
    protected override void OnFormChanged()
    {
        if (_steps.Count == 0) return;
        Lay();
        PlaceDriver();
    }

    /// <summary>Makes the road as long as its steps are together, and scrolls to where the player is.</summary>
    private void Lay()
    {
        for (var i = 0; i < _steps.Count; i++) _steps[i].Show(i, Swing(i), isAcross: _rows is not null);
        if (_rows is not null) _end?.SetSize(CustomScrollRect.AxisX, _rows.PlaceSize(_steps.Count).X);
        if (_rows is null)
        {
            _scroll.Content!.SetSize(CustomScrollRect.AxisY, _steps.Count * StepLength);
            ScrollViewFocusFunctions.FocusAtPoint(_scroll, new Vector2(0, (_steps.Count - _stepToShow - 0.5f) * StepLength));
        }
        else if (_stepsInView > 0)
        {
            var view = _scroll.ViewRect.Size.X;
            _scroll.Content!.SetSize(CustomScrollRect.AxisX, view * _steps.Count / _stepsInView);
            ScrollViewFocusFunctions.FocusAtPoint(_scroll, new Vector2((_stepToShow / _stepsInView + 0.5f) * view, 0));
        }
    }

    private void PlaceDriver()
    {
        var step = MathF.Floor(_way);
        var way = step + 0.5f + (_way - step - 0.5f) * _shareDriven;
        _driver.AnchoredPosition = _rows is null
            ? new Vector2(Swing(way), -(way + 0.5f) * StepLength) : _rows.PointAt(way, _steps.Count) + new Vector2(0, Swing(way));
    }

    private float Swing(float step) => -_swing * MathF.Cos(step * MathF.PI);
}

/// <summary>One step of a pass as its road shows it: a numbered stone and a piece of the road.</summary>
public sealed class PassStepView : Component
{
    [Authored] private TextUniversal _indexText = null!;

    /// <summary>Bears the number of the step.</summary>
    [Authored] private Rectangle _stone = null!;

    /// <summary>
    /// The piece of the road at this step, whose bend leads to the left, or down; on every other step it is turned round.
    /// </summary>
    [Authored] private Rectangle _road = null!;

    /// <summary>Shown once the player has reached the step.</summary>
    [Authored] private SwitchableUiElementBase _reachedSwitcher = null!;

    /// <summary>Shown while the player is on the way to the step.</summary>
    [Authored] private SwitchableUiElementBase? _nextSwitcher;

    /// <param name="place">How far to the side the road's bend leads, or how far up.</param>
    /// <param name="isAcross">The road leads from left to right, not down.</param>
    public void Show(int index, float place, bool isAcross)
    {
        _indexText.SetText("{0}", index + 1);
        var turn = place < 0 ? 1 : -1;
        _stone.AnchoredPosition = isAcross ? new Vector2(0, place) : new Vector2(place, 0);
        _road.LocalScale = isAcross ? new Vector3(1, turn, 1) : new Vector3(turn, 1, 1);
    }

    public void SwitchReached(bool isReached, bool isNext)
    {
        _reachedSwitcher.SwitchActivity(isReached);
        _nextSwitcher?.SwitchActivity(isNext);
    }
}
