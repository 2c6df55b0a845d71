using System.Globalization;
using Farmstead.Core;
using Farmstead.Effects;
using Farmstead.Levels;
using Farmstead.Money;
using Farmstead.Rewards;
using Farmstead.Ui;

namespace Farmstead.Cafe;

/// <summary>
/// A card that shows an animal, how hungry it is and what it brings. The animal can be fed from here when it lives in the
/// level.
/// </summary>
public sealed class FeedableAnimalCard : Component, IFollower
{
    [Authored] private Image _picture = null!;
    [Authored] private TextUniversal _name = null!;

    /// <summary>Full at the left end, hungry at the right one.</summary>
    [Authored] private Image _hunger = null!;

    /// <summary>Says how the animal feels.</summary>
    [Authored] private TextUniversal _moodText = null!;

    /// <summary>Says when the animal will be hungry.</summary>
    [Authored] private TextUniversal _timeText = null!;

    [Authored] private TimeVisualizeInfo _timeFormat = new();
    [Authored] private RewardView _brings = null!;

    /// <summary>What the card shows while the animal is hungry.</summary>
    [Authored] private SwitchableUiElementBase _hungry = null!;

    /// <summary>What the card shows while the animal lives in this level and is full.</summary>
    [Authored] private SwitchableUiElementBase _full = null!;

    /// <summary>What the card shows while the animal lives elsewhere.</summary>
    [Authored] private SwitchableUiElementBase? _absent;

    /// <summary>Says where the animal lives, if not in this level.</summary>
    [Authored] private TextUniversal? _home;

    /// <summary>The text of an animal that lives elsewhere: {0} is the number of the next level where it does.</summary>
    [Authored(Text = true)] private string _homeFormat = "{0}";

    [Authored] private Button _feedButton = null!;

    /// <summary>What the card shows while there is food for the animal.</summary>
    [Authored] private SwitchableUiElementBase _foodSwitcher = null!;

    /// <summary>Plays when the card is pressed and there is no food.</summary>
    [Authored] private GameImpactInfo _refusal = new();

    /// <summary>The bubble that says where food comes from when there is none.</summary>
    [Authored] private UniversalInfoBubble _bubble = null!;

    /// <summary>How each kind of animal looks here.</summary>
    [Authored] private List<Look> _looks = [];

    [Authored(Text = true)] private string _fullText = "";
    [Authored(Text = true)] private string _peckishText = "";
    [Authored(Text = true)] private string _hungryText = "";
    [Authored(Text = true)] private string _absentText = "";

    /// <summary>Says that a pot has food; {0} is its picture.</summary>
    [Authored(Text = true)] private string _foodReadyText = "{0}";

    /// <summary>Says that the food still cooks; {0} is its picture.</summary>
    [Authored(Text = true)] private string _foodCooksText = "{0}";

    private PopupBase _popup = null!;
    private IFeedableCurrencyHandler _food = null!;

    public FeedableAnimalExt? Animal { get; private set; }

    public void Initialize(IFeedableCurrencyHandler food, PopupBase popup)
    {
        (_food, _popup) = (food, popup);
        var config = food.Config;
        Animal = FeedableAnimalExt.FindInLevel(config);
        if (_looks.Find(look => look.Animal == config) is { } look)
        {
            _picture.Sprite = look.Picture;
            _name.SetText(look.Name, true);
        }
        _brings.Initialize(config.CreateFeedReward(), popup, null);
        _absent?.SwitchActivity(Animal is null);
        this.Hear(_feedButton, Feed);
        this.HearBalance(config.Food, ShowFood);
        ShowFood();
        if (Animal is not null) this.Follow(Animal.HungerTimeLeft, ShowHunger);
        else ShowAbsent(config);
    }

    public void Dispose()
    {
        this.StopFollowing();
        _brings.Dispose();
        Animal = null;
    }

    private void ShowHunger(TimeSpan left)
    {
        var isHungry = left <= TimeSpan.Zero;
        var hunger = Animal!.HungerProgress;
        Show(isHungry, !isHungry, 1 - hunger, isHungry ? _hungryText : hunger > 0.5 ? _peckishText : _fullText);
        if (!isHungry) _timeText.SetTime(left, _timeFormat);
    }

    private void ShowAbsent(FeedableAnimalConfig config)
    {
        Show(false, false, 0, _absentText);
        if (FindNextHome(config) is { } home) _home?.SetText(_homeFormat, home.LevelNumberText);
    }

    /// <summary>The first level ahead where the animal lives. The road's end leads to the first level of the next round.</summary>
    private static LocalLevelInfoImpl? FindNextHome(FeedableAnimalConfig config)
    {
        var road = LevelsManager.Instance.MainProvider.Config;
        return Enumerable.Range((LevelsManager.Instance.GetCurrentLevel<CommonLevel>()?.LevelInfo?.Number ?? 0) + 1, road.LevelsCount)
            .Select(number => number > road.LevelsCount ? number + road.FirstRoundOnlyLevelsCount : number)
            .Select(number => road.LevelInfoByNumber(number).Level?.GetInfoImpl<LocalLevelInfoImpl>())
            .FirstOrDefault(level => level?.Animals.Contains(config) == true);
    }

    private void Show(bool isHungry, bool isFull, double satiety, string mood)
    {
        _hungry.SwitchActivity(isHungry);
        _full.SwitchActivity(isFull);
        _hunger.Amount = (float)satiety;
        _moodText.SetText(mood, true);
    }

    private void ShowFood() => _foodSwitcher.SwitchActivity(_food.Config.FeedSpendInfo.CanSpend);

    /// <summary>Feeds the animal, and shows it eating.</summary>
    private void Feed()
    {
        if (Animal is not { } animal) return;
        if (!animal.FeedPriceInfo.CanSpend)
        {
            TellWhereFoodIs();
            return;
        }
        _popup.ClosePopup();
        // A second press would hit the level behind, where a station may stand.
        ScreensManager.Instance.BlockUiFor("feed");
        LocalGameManager.Instance.CurrentScreen?.Visit(animal.Main.Transform.Position, animal.Main.ProcessInputClick);
    }

    private void TellWhereFoodIs()
    {
        _refusal.Impact();
        var format = Texts.Get(FeedableCurrencyManager.Instance.FeedableCurrencies.Exists(static food => food.Handler.HasNotificator.Value)
            ? _foodReadyText : _foodCooksText);
        var words = string.Format(CultureInfo.InvariantCulture, format, _food.Config.FeedSpendInfo.Settings!.Sprite("")?.TextTag);
        ScreensManager.Instance.Exts.GetExt<ScreensInfoBubbleController>()?.ShowText(_bubble, _feedButton.Rectangle, words);
    }

    [Authored]
    public sealed class Look
    {
        public FeedableAnimalConfig Animal { get; set; } = null!;

        [Authored(Text = true)] public string Name { get; set; } = "";

        public Sprite? Picture { get; set; }
    }
}
