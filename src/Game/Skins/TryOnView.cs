using Farmstead.Cafe;
using Farmstead.Core;
using Farmstead.Ui;

namespace Farmstead.Skins;

/// <summary>Shows Robin in a new piece of clothing, and says on a button whether he keeps it on.</summary>
public sealed class TryOnView : Component
{
    /// <summary>The figure of Robin that wears the new piece of clothing, whatever it brings.</summary>
    [Authored] private PlayerFigure _figure = null!;

    /// <summary>Controllers of any kind that show the piece on other things in the window.</summary>
    [Authored] private List<CharacterSkinControllerBase> _characterSkinControllers = [];

    /// <summary>Whether those things then show nothing but the piece.</summary>
    [Authored] private bool _shouldDisableOtherSkins;

    [Authored] private TextUniversal _takeText = null!;

    /// <summary>The words on the button for a piece of clothing that Robin puts on at once.</summary>
    [Authored(Text = true)] private string _wearWords = "";

    /// <summary>The words on the button for a piece of clothing that is no better than what Robin wears.</summary>
    [Authored(Text = true)] private string _keepWords = "";

    /// <param name="window">The piece is shown on other things until it ends.</param>
    public void Show(LocalCharacterSkinExt piece, IFollower window)
    {
        _figure.TryOn(piece);
        foreach (var controller in _characterSkinControllers)
        {
            controller.ClearSkin();
            controller.Initialize();
            controller.SetSkin(piece.LocalReward.CharacterSkinInfo, _shouldDisableOtherSkins);
            window.AtEnd(controller.Dispose);
        }
        _takeText.SetText(piece.Skin.IsUsed || LocalSkinsHandler.Instance.IsBetter(piece) ? _wearWords : _keepWords, true);
    }
}
