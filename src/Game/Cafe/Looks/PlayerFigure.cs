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

    /// <summary>
    /// Shows the figure in what it wears and one more piece of clothing, until it wears something else there. It takes off
    /// again what it tried on before.
    /// </summary>
    public void TryOn(LocalCharacterSkinExt piece)
    {
        if (_character.VisualController is not ComplexSkeletalCharacterVisual visual) return;
        foreach (var slot in LocalSkinsHandler.Instance.Slots.Values) visual.SetSkin(slot);
        visual.SetSkin(new SkinSlot(piece.LocalReward.SkinKey, piece));
    }

    protected override void OnDisabled() => _character.Dispose();
}
