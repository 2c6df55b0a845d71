namespace Farmstead.Competitions;

/// <summary>
/// A sign that says how somebody stands in a race. The signs hang in the order of the places, and change theirs when one boat
/// passes another.
/// </summary>
public sealed class StandingSign : Component
{
    /// <summary>The medal on the race's sign, the same as on the boat.</summary>
    [Authored] private Image _medal = null!;

    /// <summary>How far below the sign of one place in the race that of the next one hangs.</summary>
    [Authored] private float _distance;

    /// <summary>Where the sign hangs before anybody in the race has a place: as far down as its lane, from 0.</summary>
    [Authored] private int _lane;

    /// <summary>Seconds in which the race's sign moves to another place.</summary>
    [Authored] private float _moveDuration = 0.5f;

    private Tween? _move;
    private int _place;

    public void SwitchMedal(bool isShown)
    {
        if (_medal.Object.Active == isShown) return;
        _medal.Object.Active = isShown;
        Hang(isMoving: true);
    }

    /// <param name="place">The place in the race, from 0.</param>
    /// <param name="isMoving">Whether the player sees the sign go there; if not, it hangs there at once.</param>
    public void ShowPlace(int place, Sprite medal, bool isMoving)
    {
        (_place, _medal.Sprite) = (place, medal);
        Hang(isMoving);
    }

    private void Hang(bool isMoving)
    {
        _move?.Kill();
        var end = new Vector2(0, -_distance * (_medal.Object.Active ? _place : _lane));
        if (isMoving) _move = Rectangle.MoveAnchoredTo(end, _moveDuration).WithEase(Ease.InOutQuad);
        else Rectangle.AnchoredPosition = end;
    }
}
