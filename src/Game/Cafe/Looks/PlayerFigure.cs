using Farmstead.Skins;

namespace Farmstead.Cafe;

/// <summary>Lets the player's own figure stand in a picture, in what it wears now.</summary>
public sealed class PlayerFigure : Component
{
    [Authored(Own = true)] private Character _character = null!;
    [Authored(Own = true)] private Skeleton _skeleton = null!;

    /// <summary>An animation that is played again and again; left out, the figure only breathes.</summary>
    [Authored] private string _animation = "";

    protected override void OnEnabled()
    {
        _character.TryCreate();
        _character.Initialize(null);
        if (_animation.Length > 0) _skeleton.Play(_animation, loop: true);
    }

    /// <summary>Shows the figure in one more piece of clothing, until it wears something else there.</summary>
    public void TryOn(LocalCharacterSkinExt piece) =>
        (_character.VisualController as ComplexSkeletalCharacterVisual)?.SetSkin(new SkinSlot(piece.LocalReward.SkinKey, piece));

    protected override void OnDisabled() => _character.Dispose();
}
