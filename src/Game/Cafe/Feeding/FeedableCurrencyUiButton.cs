using Farmstead.Core;
using Farmstead.Levels;

namespace Farmstead.Cafe;

/// <summary>Opens the shop of the animals' food. A mark says that some is ready.</summary>
public sealed class FeedableCurrencyUiButton : LevelGameUiButton
{
    private FeedableCurrencyManager _feedableManager = null!;

    public override void Create() => _feedableManager = FeedableCurrencyManager.Instance;

    protected override void InitializeImpl() => this.Follow(_feedableManager.HasNotificator, SetIndicatorValue);

    protected override void Click() => _feedableManager.ShowFoodPopup(FeedableCurrencyManager.ScreenReason);
}

/// <summary>Tells other parts of the screen where the food's button is.</summary>
public sealed class FeedableLevelScreenExt : LevelScreenExt
{
    [Authored] public FeedableCurrencyUiButton FeedableCurrencyUiButton { get; private set; } = null!;
}
