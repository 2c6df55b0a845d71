using Farmstead.Core;

namespace Farmstead.Cafe;

/// <summary>Turns the whole car with everybody in it to where it drives. What they want stays legible.</summary>
public sealed class CarVisual : CharacterVisualController
{
    private const float Seconds = 0.25f;

    /// <summary>The least width of a turning car, which is never drawn as a mere line.</summary>
    private const float Thinnest = 0.05f;

    [Authored(Own = true)] private Transform _car = null!;
    [Authored] private Transform _wishes = null!;

    /// <summary>Seats meet in the middle of a car that is seen from the front: nobody leaps to its other end.</summary>
    [Authored] private List<Transform> _seats = [];

    private readonly List<float> _seatPlaces = [];
    private Vector3 _size;
    private float _wishesWidth;
    private float _side = 1;
    private float _turned = 1;
    private Tween? _turn;

    public override void Create()
    {
        (_size, _wishesWidth) = (_car.LocalScale, _wishes.LocalScale.X);
        _seatPlaces.AddRange(_seats.Select(static seat => seat.LocalPosition.X));
    }

    public override void FlipX(bool isMovingLeft)
    {
        var side = isMovingLeft ? -1 : 1;
        if (side == _side) return;
        _side = side;
        _turn?.Kill();
        _turn = Tween.To(() => _turned, Turn, side, Seconds).WithEase(Ease.Linear);
    }

    public override void SetSorting(SortingData sortingData) { }

    private void Turn(float turned)
    {
        _turned = turned;
        var side = turned < 0 ? -1 : 1;
        var width = Math.Max(Thinnest, Math.Abs(turned));
        _car.LocalScale = _size with { X = _size.X * side * width };
        for (var i = 0; i < _seats.Count; i++)
            _seats[i].LocalPosition = _seats[i].LocalPosition with { X = _seatPlaces[i] * Math.Abs(turned) / width };
        _wishes.LocalScale = _wishes.LocalScale with { X = _wishesWidth * side };
    }
}
