using Farmstead.Core;

namespace Farmstead.Ui;

/// <summary>Rewrites an element's animation settings before each play. What it writes stays.</summary>
public abstract class DynamicUiElementExt
{
    public abstract void Apply(DynamicUiElement element);
}

/// <summary>Changes the settings of one animation in an element's list, if that animation is a move.</summary>
public abstract class IndexDynamicUiElementExt : DynamicUiElementExt
{
    /// <summary>The place, from 0, of the settings to change in the element's list of animations.</summary>
    [Authored] private int _index;

    public sealed override void Apply(DynamicUiElement element)
    {
        if (element.AnimationTweens.ElementAtOrDefault(_index) is MoveUiAnimationTween tween) SetupTween(tween);
    }

    protected abstract void SetupTween(MoveUiAnimationTween tween);
}

/// <summary>Lets an animated move begin further away each time it plays.</summary>
public sealed class MoveOffsetStartDynamicExt : IndexDynamicUiElementExt
{
    /// <summary>How much further away the object's move begins each time that the animation plays.</summary>
    [Authored] private Vector3 _offset;

    protected override void SetupTween(MoveUiAnimationTween tween) => tween.MoveUiSettings.StartValue += _offset;
}

/// <summary>Lets an animation that moves something end further away each time that it plays.</summary>
public sealed class MoveOffsetEndDynamicExt : IndexDynamicUiElementExt
{
    /// <summary>How much further away each play of a repeated movement ends than the one before.</summary>
    [Authored] private Vector3 _offset;

    protected override void SetupTween(MoveUiAnimationTween tween) => tween.MoveUiSettings.EndValue += _offset;
}

/// <summary>Lets an object begin its move at another place each time that the animation plays.</summary>
public sealed class MoveRandomStartDynamicExt : IndexDynamicUiElementExt
{
    /// <summary>
    /// The range of places from which the start of a movement is chosen anew each time that the animation plays.
    /// </summary>
    [Authored] private MinMaxVector3 _startValue;

    protected override void SetupTween(MoveUiAnimationTween tween) => tween.MoveUiSettings.StartValue = _startValue.RandomValue;
}

/// <summary>Lets an object end its move at another place each time that the animation plays.</summary>
public sealed class MoveRandomEndDynamicExt : IndexDynamicUiElementExt
{
    /// <summary>The places among which the end of the object's move is chosen each time that the animation plays.</summary>
    [Authored] private MinMaxVector3 _startValue;

    protected override void SetupTween(MoveUiAnimationTween tween) => tween.MoveUiSettings.EndValue = _startValue.RandomValue;
}

/// <summary>Lets the first move of an element speed up and slow down differently each time.</summary>
public sealed class MovingCurveDynamicUiElementExt : DynamicUiElementExt
{
    /// <summary>Curves by which a moved element speeds up and slows down. Chance picks one of them for each move.</summary>
    [Authored] private List<Curve> _curves = [];

    public override void Apply(DynamicUiElement element)
    {
        if (_curves.Count == 0 || !element.TryGetTween<MoveUiAnimationTween>(out var tween)) return;
        tween.Settings.Curve = _curves.GetRandomElement(out _);
    }
}

/// <summary>Gives an object of the interface a push that is different each time.</summary>
public sealed class AnchorPunchDynamicUiElementExt : DynamicUiElementExt
{
    [Authored] private MinMaxFloat _xDirection;
    [Authored] private MinMaxFloat _yDirection;

    /// <summary>How far an element of the interface swings to the other side after an animation has pushed it.</summary>
    [Authored] private MinMaxFloat _elasticity;

    /// <summary>How often the object swings in a second.</summary>
    [Authored] private MinMaxInt _vibrato;

    public override void Apply(DynamicUiElement element)
    {
        if (!element.TryGetTween<AnchoredPunchUiAnimationTween>(out var tween)) return;
        var settings = tween.PunchSettings;
        settings.PunchDirection = new Vector2(_xDirection.RandomValue, _yDirection.RandomValue);
        (settings.Vibrato, settings.Elasticity) = (_vibrato.RandomValue, _elasticity.RandomValue);
    }
}

/// <summary>Pushes an animated object of the interface in another direction at each play.</summary>
public sealed class PositionPunchDynamicUiElementExt : DynamicUiElementExt
{
    [Authored] private MinMaxFloat _xDirection;
    [Authored] private MinMaxFloat _yDirection;
    [Authored] private MinMaxFloat _zDirection;

    /// <summary>How far an element of the interface swings to the other side after an animation has pushed it.</summary>
    [Authored] private MinMaxFloat _elasticity;

    /// <summary>How often the object swings in a second.</summary>
    [Authored] private MinMaxInt _vibrato;

    public override void Apply(DynamicUiElement element)
    {
        if (!element.TryGetTween<PositionPunchUiAnimationTween>(out var tween)) return;
        var settings = tween.PunchSettings;
        settings.PunchDirection = new Vector3(_xDirection.RandomValue, _yDirection.RandomValue, _zDirection.RandomValue);
        (settings.Vibrato, settings.Elasticity) = (_vibrato.RandomValue, _elasticity.RandomValue);
    }
}
