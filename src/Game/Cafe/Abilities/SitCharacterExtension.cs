using Farmstead.Core;

namespace Farmstead.Cafe;

/// <summary>The ability of a figure to take a seat until it goes on.</summary>
public sealed class SitCharacterExtension : CharacterExtension
{
    /// <summary>The seat, which is there while somebody sits on it.</summary>
    [Authored] private SceneObject _seat = null!;

    public bool IsSitting { get; private set; }

    public void Sit() => Switch(true);

    public void GetUp() => Switch(false);

    protected override void InitializeImpl()
    {
        GetUp();
        this.Hear(Character.MovingController.IsMoving, GetUp);
    }

    private void Switch(bool isSitting)
    {
        IsSitting = isSitting;
        _seat.Active = isSitting;
        Character.AnimatorController.IsSitting = isSitting;
    }
}
