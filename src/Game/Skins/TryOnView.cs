using Farmstead.Cafe;
using Farmstead.Ui;

namespace Farmstead.Skins;

/// <summary>Shows Robin in a new piece, and says on its button what becomes of it.</summary>
public sealed class TryOnView : Component
{
    /// <summary>Wears the piece, whatever it brings.</summary>
    [Authored] private PlayerFigure _figure = null!;

    [Authored] private TextUniversal _takeText = null!;

    /// <summary>On the button, for a piece that Robin puts on at once.</summary>
    [Authored(Text = true)] private string _wearWords = "";

    /// <summary>On the button, for one that is no better than what he wears.</summary>
    [Authored(Text = true)] private string _keepWords = "";

    public void Show(LocalCharacterSkinExt piece)
    {
        _figure.TryOn(piece);
        _takeText.SetText(piece.Skin.IsUsed || LocalSkinsHandler.Instance.IsBetter(piece) ? _wearWords : _keepWords, true);
    }
}
