using Farmstead.Economy;
using Farmstead.Offers;
using Farmstead.Rewards;
using Farmstead.Skins;
using Farmstead.Ui;

namespace Farmstead.Levels;

/// <summary>What the widgets over a level need to know of the level.</summary>
public sealed class LevelScreenShowInfo : ScreenShowInfo
{
    public Level Level { get; set; } = null!;

    public ChestsHandler ChestsHandler { get; set; } = null!;

    public BonusManager BonusManager { get; set; } = null!;

    public ShopManager ShopManager { get; set; } = null!;

    public LocalSkinsHandler LocalSkinsHandler { get; set; } = null!;
}
