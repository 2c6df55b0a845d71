using Farmstead.Core;
using Farmstead.Skins;
using Farmstead.Ui;

namespace Farmstead.Rewards;

/// <summary>One line about what a chest can hold.</summary>
public abstract class ChestInfoUiElement : Component
{
    /// <summary>Shows the rarity that the line is about.</summary>
    [Authored] private RarityUiElementBase _rarity = null!;

    public virtual void Dispose() { }

    protected void ShowRarity(ItemRarityConfig rarity) => _rarity.Initialize(rarity);

    /// <summary>Writes a chance in percent, such as 12.5.</summary>
    protected static string Percent(float percent) => StringUtils.FloatingToString(percent, 2);
}

/// <summary>Tells of so many things of a rarity, each with a chance.</summary>
public sealed class CountRarityChestInfoUiElement : ChestInfoUiElement
{
    [Authored] private TextUniversal _chanceText = null!;

    /// <summary>The text of what a chest may hold: {0} is the chance in percent.</summary>
    [Authored(Text = true)] private string _chanceTextFormat = "{0}%";

    [Authored] private TextUniversal _descriptionText = null!;

    /// <summary>The text of what a chest holds: {0} is the number of things, {1} their rarity.</summary>
    [Authored(Text = true)] private string _descriptionTextFormat = "{0} {1}";

    public void Initialize(CountRarityChestInfo info)
    {
        ShowRarity(info.RarityConfig);
        _descriptionText.SetText(_descriptionTextFormat, info.Count, info.RarityConfig.Text);
        _chanceText.SetText(_chanceTextFormat, Percent(info.Chance * 100));
    }
}

/// <summary>A line that tells how likely a thing in the chest has a rarity.</summary>
public sealed class ChestInfoRarityUiElement : ChestInfoUiElement
{
    [Authored] private TextUniversal _chanceText = null!;

    /// <summary>The text of what a chest may hold: {0} is the chance in percent.</summary>
    [Authored(Text = true)] private string _chanceFormat = "{0}%";

    public void Initialize(ItemRarityConfig rarity, float chance)
    {
        ShowRarity(rarity);
        _chanceText.SetText(_chanceFormat, Percent(chance));
    }
}
