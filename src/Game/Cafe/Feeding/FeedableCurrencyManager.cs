using Farmstead.Configs;
using Farmstead.Core;
using Farmstead.Levels;
using Farmstead.Money;
using Farmstead.Rewards;
using Farmstead.Services;
using Farmstead.Ui;

namespace Farmstead.Cafe;

/// <summary>The config for the feeding of animals: which of them are fed, and the lesson about it.</summary>
public sealed class FeedableConfig : ConfigAsset
{
    /// <summary>All animals that are fed, in the order in which the player comes to know them.</summary>
    [Authored(Whole = true)] public List<FeedableAnimalConfig> Animals { get; private set; } = [];

    [Authored] public CommonTutorialConfig FeedableTutorial { get; private set; } = null!;
}

/// <summary>A food as the shop lists it.</summary>
/// <param name="BaseRewardEntity">The reward that shows the food, without an amount.</param>
public sealed record FeedableCurrencyInfo(IFeedableCurrencyHandler Handler, CommonRewardEntity BaseRewardEntity);

/// <summary>Knows all foods, and whether any is ready.</summary>
public sealed class FeedableCurrencyManager : Singleton<FeedableCurrencyManager>
{
    public const string ScreenReason = "screen";
    public const string NoCurrencyReason = "no_currency";

    private FeedableConfig _config = null!;

    public List<FeedableCurrencyInfo> FeedableCurrencies { get; } = [];

    /// <summary>Food is ready for an animal that lives here.</summary>
    public ChangeableValue<bool> HasNotificator { get; } = new(false);

    /// <summary>The pots whose food is ready: also those of animals that live elsewhere, since all eat from one heap.</summary>
    public IEnumerable<IFeedableCurrencyHandler> ReadyFoods =>
        FeedableCurrencies.Select(static food => food.Handler).Where(static food => food.HasNotificator.Value);

    public static FeedableCurrencyInfo CreateInfo(IFeedableCurrencyHandler handler) =>
        new(handler, new CommonRewardEntity(handler.Config.CookReward.Reward, 0));

    public override void Initialize()
    {
        _config = GameConfigsProvider.Instance.GetConfig<FeedableConfig>() ?? new FeedableConfig();
        foreach (var animal in _config.Animals)
        {
            FeedableCurrencies.Add(CreateInfo(animal.Handler));
            this.Hear(animal.Handler.HasNotificator, RefreshNotificator);
        }
        var levels = LevelsManager.Instance;
        levels.OnLevelCreated += OnLevelCreated;
        this.AtEnd(() => levels.OnLevelCreated -= OnLevelCreated);
        RefreshNotificator();
    }

    public void RefreshNotificator() =>
        HasNotificator.Value = ReadyFoods.Any(static food => FeedableAnimalExt.FindInLevel(food.Config) is not null);

    /// <summary>Shows the pot with all foods.</summary>
    public void ShowFoodPopup(string openReason) =>
        ScreensManager.Instance.ShowPopup<FeedableCurrencyShopPopup>(new FeedableCurrencyShopShowInfo
    {
        OpenReason = openReason,
        Currencies = FeedableCurrencies,
        IsTutorialShow = CommonTutorialManager.Instance.IsCurrent(_config.FeedableTutorial),
    });

    private void OnLevelCreated(CommonLevel? level) => RefreshNotificator();
}
