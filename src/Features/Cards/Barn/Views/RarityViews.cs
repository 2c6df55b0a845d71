using Farmstead.Core;
using Farmstead.Ui;

namespace Farmstead.Cards;

/// <summary>Shows how rare a card is.</summary>
public abstract class RarityInfoView
{
    public abstract void Initialize(BarnRarityInfo info);
}

/// <summary>Shows a card's rarity in several ways at once.</summary>
public sealed class GroupRarityView : RarityInfoView
{
    [Authored] private List<RarityInfoView> _views = [];

    public override void Initialize(BarnRarityInfo info)
    {
        foreach (var view in _views) view.Initialize(info);
    }
}

public sealed class RarityColorView : RarityInfoView
{
    [Authored] private List<Drawable> _graphics = [];

    public override void Initialize(BarnRarityInfo info)
    {
        foreach (var graphic in _graphics) graphic.Color = info.Color;
    }
}

public sealed class RarityNameView : RarityInfoView
{
    [Authored] private TextUniversal _text = null!;

    /// <summary>The text of a rarity: {0} is its name, {1} its colour.</summary>
    [Authored(Text = true)] private string _rarityFormat = "{0}";

    public override void Initialize(BarnRarityInfo info) => _text.SetText(_rarityFormat, info.Name, info.Color.ToHex());
}

/// <summary>Paints the pad behind a card's picture by how rare the card is.</summary>
public sealed class RarityPadView : RarityInfoView
{
    [Authored] private Image _rarityPad = null!;

    public override void Initialize(BarnRarityInfo info) => _rarityPad.Sprite = info.PadSprite;
}
