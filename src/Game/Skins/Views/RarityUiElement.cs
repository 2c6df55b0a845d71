using Farmstead.Ui;

namespace Farmstead.Skins;

/// <summary>Shows how rare something is, such as a piece of clothing.</summary>
public abstract class RarityUiElementBase : Component
{
    public abstract void Initialize(ItemRarityConfig rarity);
}

/// <summary>Shows a rarity by a colour, a word or a picture.</summary>
public sealed class RarityUiElement : RarityUiElementBase
{
    /// <summary>The name of that one of a rarity's looks which is shown.</summary>
    [Authored] private string _infoTag = "";

    /// <summary>The graphics that take the colour of the rarity.</summary>
    [Authored] private List<Graphic> _graphics = [];

    [Authored] private TextUniversal? _text;
    [Authored] private Image? _icon;

    public override void Initialize(ItemRarityConfig rarity)
    {
        var look = rarity.UiInfo(_infoTag);
        foreach (var graphic in _graphics) graphic.Color = look.Color;
        _text?.SetText(rarity.Text, true);
        _icon?.Sprite = look.Sprite;
    }
}

/// <summary>Shows how rare a thing is by several widgets at once.</summary>
public sealed class GroupRarityUiElement : RarityUiElementBase
{
    [Authored] private List<RarityUiElementBase> _rarities = [];

    public override void Initialize(ItemRarityConfig rarity)
    {
        foreach (var element in _rarities) element.Initialize(rarity);
    }
}
