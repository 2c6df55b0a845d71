using Farmstead.Core;

namespace Farmstead.Cafe;

/// <summary>Turns the whole car with everybody in it to where it drives. What they want stays legible.</summary>
public sealed class CarVisual : CharacterVisualController
{
    [Authored(Own = true)] private Transform _car = null!;
    [Authored] private Transform _wishes = null!;

    public override void FlipX(bool isMovingLeft)
    {
        Turn(_car, isMovingLeft);
        Turn(_wishes, isMovingLeft);
    }

    public override void SetSorting(SortingData sortingData) { }

    private static void Turn(Transform part, bool isLeft)
    {
        var size = part.LocalScale;
        part.LocalScale = size with { X = isLeft ? -Math.Abs(size.X) : Math.Abs(size.X) };
    }
}
