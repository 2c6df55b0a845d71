using Farmstead.Core;

namespace Farmstead.Ui;

/// <summary>Rewrites an element's animation settings before each play. What it writes stays.</summary>
public abstract class DynamicUiElementExt
{
    public abstract void Apply(DynamicUiElement element);
}

/// <summary>Changes the settings of one animation in the element's list, if that animation is a move.</summary>
public abstract class IndexDynamicUiElementExt : DynamicUiElementExt
{
    /// <summary>The place of those settings in the list, from 0.</summary>
    [Authored] private int _index;

    public sealed override void Apply(DynamicUiElement element)
    {
        if (element.AnimationTweens.ElementAtOrDefault(_index) is MoveUiAnimationTween tween) SetupTween(tween);
    }

    protected abstract void SetupTween(MoveUiAnimationTween tween);
}

/// <summary>Lets the move begin further away at each play.</summary>
public sealed class MoveOffsetStartDynamicExt : IndexDynamicUiElementExt
{
    /// <summary>How much further away the move begins at each play.</summary>
    [Authored] private Vector3 _offset;

    protected override void SetupTween(MoveUiAnimationTween tween) => tween.MoveUiSettings.StartValue += _offset;
}

/// <summary>Lets the move end further away at each play.</summary>
public sealed class MoveOffsetEndDynamicExt : IndexDynamicUiElementExt
{
    /// <summary>How much further away the move ends at each play.</summary>
    [Authored] private Vector3 _offset;

    protected override void SetupTween(MoveUiAnimationTween tween) => tween.MoveUiSettings.EndValue += _offset;
}

/// <summary>Lets the move begin at another place at each play.</summary>
public sealed class MoveRandomStartDynamicExt : IndexDynamicUiElementExt
{
    /// <summary>The range from which the beginning of the move is chosen.</summary>
    [Authored] private MinMaxVector3 _startValue;

    protected override void SetupTween(MoveUiAnimationTween tween) => tween.MoveUiSettings.StartValue = _startValue.RandomValue;
}

/// <summary>Lets the move end at another place at each play.</summary>
public sealed class MoveRandomEndDynamicExt : IndexDynamicUiElementExt
{
    /// <summary>The range from which the end of the move is chosen.</summary>
    [Authored] private MinMaxVector3 _startValue;

    protected override void SetupTween(MoveUiAnimationTween tween) => tween.MoveUiSettings.EndValue = _startValue.RandomValue;
}

/// <summary>Lets the first move speed up and slow down differently at each play.</summary>
public sealed class MovingCurveDynamicUiElementExt : DynamicUiElementExt
{
    /// <summary>The curves of which chance picks one.</summary>
    [Authored] private List<Curve> _curves = [];

    public override void Apply(DynamicUiElement element)
    {
        if (_curves.Count == 0 || !element.TryGetTween<MoveUiAnimationTween>(out var tween)) return;
        tween.Settings.Curve = _curves.GetRandomElement(out _);
    }
}

/// <summary>Gives the object a push that is different at each play.</summary>
public sealed class AnchorPunchDynamicUiElementExt : DynamicUiElementExt
{
    [Authored] private MinMaxFloat _xDirection;
    [Authored] private MinMaxFloat _yDirection;

    /// <summary>How far the object swings to the other side after the push.</summary>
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

/// <summary>Pushes the object in another direction at each play.</summary>
public sealed class PositionPunchDynamicUiElementExt : DynamicUiElementExt
{
    [Authored] private MinMaxFloat _xDirection;
    [Authored] private MinMaxFloat _yDirection;
    [Authored] private MinMaxFloat _zDirection;

    /// <summary>How far the object swings to the other side after the push.</summary>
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
