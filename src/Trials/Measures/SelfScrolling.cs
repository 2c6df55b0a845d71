using Farmstead.Ui;

namespace Farmstead.Trials;

/// <summary>Lets the list on its own object scroll up and down, as if somebody could not find what they look for.</summary>
internal sealed class SelfScrolling : Component
{
    private const float Speed = 2000;

    private float _direction = 1;

    protected override void OnUpdate()
    {
        var scroll = Get<CustomScrollRect>()!;
        if (scroll.VerticalNormalizedPosition is <= 0 or >= 1) _direction = scroll.VerticalNormalizedPosition <= 0 ? -1 : 1;
        scroll.Velocity = new Vector2(0, Speed * _direction);
    }
}
