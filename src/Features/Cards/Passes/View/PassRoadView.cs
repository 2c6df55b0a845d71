using Farmstead.Core;
using Farmstead.Ui;

namespace Farmstead.Cards;

/// <summary>
/// The road through a pass. It swings from side to side, with a step at each bend, and somebody drives along it.
/// </summary>
public sealed class PassRoadView : Component
{
    /// <summary>The object that holds the steps of the pass's road, which lie one below the other.</summary>
    [Authored] private SceneObject _stepsRoot = null!;

    /// <summary>The template that is copied for each step of the pass. The road is made of these steps.</summary>
    [Authored] private PassStepView _stepPrefab = null!;

    /// <summary>The cart that drives along the road.</summary>
    [Authored] private Rectangle _driver = null!;

    /// <summary>How far the season pass's road swings out to the side in its bends.</summary>
    [Authored] private float _swing;

    private readonly List<PassStepView> _steps = [];

    public float Length => _steps.Count * StepLength;

    private float StepLength => _stepPrefab.Rectangle.Size.Y;

    /// <summary>How far the middle of a step, counted from 0, is from the beginning of the road.</summary>
    public float Middle(int step) => (Math.Min(step, _steps.Count - 1) + 0.5f) * StepLength;

    public void Initialize(int stepsCount)
    {
        for (var i = 0; i < stepsCount; i++)
        {
            var step = PoolUtils.GetFromPool(_stepPrefab, _stepsRoot);
            step.Show(i, Swing(i));
            _steps.Add(step);
        }
    }

    public void Dispose() => PoolUtils.ReturnAll(_steps);

    /// <summary>Puts the cart at a step of the road, counted from 0, and a share of the way on to the next.</summary>
    public void Go(int step, float share)
    {
        for (var i = 0; i < _steps.Count; i++) _steps[i].SwitchReached(i <= step, isNext: i == step + 1);
        // The cart stands between the road's numbered stones, so that their numbers can be read.
        var way = step + 0.35f + 0.3f * share;
        _driver.AnchoredPosition = new Vector2(Swing(way), -(way + 0.5f) * StepLength);
    }

    private float Swing(float step) => -_swing * MathF.Cos(step * MathF.PI);
}

/// <summary>A step on the road through a pass.</summary>
public sealed class PassStepView : Component
{
    [Authored] private TextUniversal _indexText = null!;

    /// <summary>The stone on the pass's road that bears the number of the step.</summary>
    [Authored] private Rectangle _stone = null!;

    /// <summary>
    /// The piece of the pass's road at a step, whose bend leads to the left; on every other step it is turned round.
    /// </summary>
    [Authored] private Rectangle _road = null!;

    /// <summary>What is shown at a step of the pass that the player has reached.</summary>
    [Authored] private SwitchableUiElementBase _reachedSwitcher = null!;

    /// <summary>What is shown for the step of the pass that the player is on the way to.</summary>
    [Authored] private SwitchableUiElementBase? _nextSwitcher;

    public void Show(int index, float place)
    {
        _indexText.SetText("{0}", index + 1);
        _stone.AnchoredPosition = _stone.AnchoredPosition with { X = place };
        _road.LocalScale = new Vector3(place < 0 ? 1 : -1, 1, 1);
    }

    public void SwitchReached(bool isReached, bool isNext)
    {
        _reachedSwitcher.SwitchActivity(isReached);
        _nextSwitcher?.SwitchActivity(isNext);
    }
}
