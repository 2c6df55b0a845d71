using Farmstead.Core;
using Farmstead.Money;
using Farmstead.Rewards;
using Farmstead.States;
using Farmstead.Ui;

namespace Farmstead.Cards;

// The parts that the view of a card can have.

public sealed class SpriteBarnCardViewExt : BarnCardViewExt
{
    [Authored] private Image _image = null!;

    /// <summary>Names the place in the interface for which the shown picture of the card is made.</summary>
    [Authored(Words = typeof(BarnRarityInfoTag))] private string _tag = "";

    protected override void InitializeImpl() => _image.Sprite = Card.Reward.UiInfo(_tag).Sprite;
}

public sealed class NameBarnCardViewExt : BarnCardViewExt
{
    [Authored] private TextUniversal _nameText = null!;

    protected override void InitializeImpl() => _nameText.SetText(Card.Reward.Name, true);
}

public sealed class DescriptionBarnCardViewExt : BarnCardViewExt
{
    [Authored] private TextUniversal _descriptionText = null!;

    protected override void InitializeImpl() => _descriptionText.SetText(Card.Reward.Description, true);
}

/// <summary>Tells in a few words what the card is good for from the start, or how far a further copy brings it.</summary>
public sealed class EffectBarnCardViewExt : BarnCardViewExt
{
    [Authored] private TextUniversal _text = null!;

    /// <summary>The text of a profit: {0} is how much the card adds, {1} to what.</summary>
    [Authored(Text = true)] private string _textFormat = "+{0} {1}";

    /// <summary>
    /// The text of a card that the player has seen before: {0} copies are there, the next level takes {1}. Left out, it is as new.
    /// </summary>
    [Authored(Text = true, Optional = true)] private string _copyFormat = "";

    protected override void InitializeImpl()
    {
        if (_copyFormat.Length > 0 && !Card.Progression.IsMax && Card.SaveData is not { IsFirstDrop: true, IsNew.Value: true })
        {
            _text.SetText(_copyFormat, Card.SaveData.CollectedExpValue.Value, Card.Progression.ExpForNextLevel);
            return;
        }
        if (Card.Profits.MinBy(static profit => profit.Info.TargetLevel) is not { Info.Config: var config } first) return;
        _text.SetText(config.Tell(_textFormat, config.ValueConvert.GetUiValue(first.CurrentProfitValue.Value)), false);
    }
}

/// <summary>Tells how the player gets a card that they have not found, and shows the offer of a free pack.</summary>
public sealed class WayToFindCardViewExt : BarnCardViewExt
{
    [Authored] private TextUniversal _packsText = null!;

    [Authored(Text = true)] private string _inPacks = "";

    /// <summary>The text of a card that comes later: {0} places lie before the first one where packs hold it.</summary>
    [Authored(Text = true)] private string _inLaterPacks = "{0}";

    /// <summary>Says that only a recipe makes the card.</summary>
    [Authored] private TextUniversal _recipeText = null!;

    /// <summary>Says that a card is made from a recipe: {0} is the recipe's name.</summary>
    [Authored(Text = true)] private string _byRecipe = "{0}";

    protected override void InitializeImpl()
    {
        if (Card.SaveData.IsPurchased.Value) return;
        var places = FirstFinds.CountPlacesTo(Card.Reward);
        _packsText.SetText(places > 0 ? _inLaterPacks : _inPacks, places);
        var recipe = Card.Manager.Blueprints.Values.FirstOrDefault(recipe => recipe.TargetCard == Card);
        _recipeText.Object.Active = recipe is not null;
        if (recipe is not null) _recipeText.SetText(_byRecipe, Texts.Get(recipe.Reward.Name));
        BarnCycleRewardSpawnPopupExt.TrySpawn(View.CanvasVisual);
    }
}

/// <summary>Paints the signs that tell how rare the card is.</summary>
public sealed class RaritySetupCardViewExt : BarnCardViewExt
{
    /// <summary>The name of the look in which the card's rarity is shown here; see <see cref="BarnRarityInfoTag"/>.</summary>
    [Authored(Words = typeof(BarnRarityInfoTag))] private string _tag = "";

    [Authored] private RarityInfoView _view = null!;

    protected override void InitializeImpl() => _view.Initialize(Card.Reward.Rarity.UiInfo(_tag));
}

/// <summary>Writes how many copies of the card there are, and how many the next level takes.</summary>
public class RangeCardViewExt : BarnCardViewExt
{
    [Authored] private TextUniversal _rangeText = null!;

    /// <summary>The text of a card's copies: {0} are there, the next level takes {1}; {2} is the colour.</summary>
    [Authored(Text = true)] private string _rangeTextFormat = "{0}/{1}";

    protected virtual string Color => "";

    protected override void InitializeImpl()
    {
        this.Follow(Card.SaveData.CollectedExpValue, Refresh);
        this.Hear(Card.SaveData.CurrentExpValue, Refresh);
    }

    private void Refresh() =>
        _rangeText.SetText(_rangeTextFormat, Card.SaveData.CollectedExpValue.Value, Card.Progression.ExpForNextLevel, Color);
}

/// <summary>Writes the number of the card's copies in a colour that tells whether they are enough for the next level.</summary>
public sealed class ColoredRangeCardViewExt : RangeCardViewExt
{
    [Authored] private Color _availableColor = Engine.Color.White;
    [Authored] private Color _notAvailableColor = Engine.Color.White;

    protected override string Color => (Card.CanUpgradeByProgress ? _availableColor : _notAvailableColor).ToHex();
}

/// <summary>Fills a bar on the way to the card's next level.</summary>
public sealed class ProgressToNextCardViewExt : BarnCardViewExt
{
    [Authored] private ProgressUiElementBase _progress = null!;

    protected override void InitializeImpl() => this.Follow(Card.ProgressToNext, _progress.ApplyProgress);
}

/// <summary>Shows the card's level, and how many copies have gone into it.</summary>
public sealed class ProgressionBarnCardViewExt : BarnCardViewExt
{
    [Authored] private CommonProgressionUiControllerBase _progressionUi = null!;

    protected override void InitializeImpl() => _progressionUi.Initialize(Card.Progression, View.CanvasVisual);

    protected override void DisposeImpl() => _progressionUi.Dispose();
}

/// <summary>Tells the buttons and texts on the card when they appear and disappear.</summary>
public sealed class ScreenCallerCardViewExt : BarnCardViewExt
{
    [Authored] private ScreenComponentCaller _caller = new();

    protected override void InitializeImpl() => _caller.ShowFor(this, View.Object, View.CanvasVisual);
}

/// <summary>Shows a barn card once more, in a second view within the card's own view.</summary>
public sealed class ChildCardViewExt : BarnCardViewExt
{
    [Authored] private BarnCardView _view = null!;

    protected override void InitializeImpl() => _view.ShowFor(this, Card, View.CanvasVisual);
}

/// <summary>Shows all that the card is good for.</summary>
public sealed class SpawnProfitsBarnCardViewExt : BarnCardViewExt
{
    [Authored] private BarnProfitView _profitPrefab = null!;
    [Authored] private SceneObject _spawnRoot = null!;

    /// <summary>How many of the card's profits are shown at most, the first ones.</summary>
    [Authored] private int _most = int.MaxValue;

    /// <summary>The rectangle around all profits of the card.</summary>
    [Authored] public Rectangle MainRoot { get; private set; } = null!;

    [Authored] private List<CustomResizableRect> _sizeFitters = [];

    /// <summary>The colours that tell the card's profits apart, in turn.</summary>
    [Authored] private List<Color> _indicatorColors = [];

    private readonly List<BarnProfitView> _profits = [];

    protected override void InitializeImpl()
    {
        foreach (var profit in Card.Profits.Take(_most))
        {
            var view = _profits.Spawn(_profitPrefab, _spawnRoot, profit, View.CanvasVisual);
            view.Exts.GetExt<ColoredIndicatorBarnProfitExt>()
                ?.SetColor(_indicatorColors[(_profits.Count - 1) % _indicatorColors.Count]);
        }
        GuiUtils.ForceRefresh(_sizeFitters);
    }

    protected override void DisposeImpl() => _profits.Release();
}

/// <summary>Plays an animation whenever the card gets better.</summary>
public sealed class UpgradeAnimationCardViewExt : BarnCardViewExt
{
    [Authored] private DynamicShowHideUiElementsSequence _sequence = new();

    protected override void CreateImpl() => _sequence.Create();

    protected override void InitializeImpl()
    {
        var card = Card;
        card.OnCardUpgraded += _sequence.ShowSilent;
        this.AtEnd(() => card.OnCardUpgraded -= _sequence.ShowSilent);
    }

    protected override void DisposeImpl() => _sequence.Close();
}

/// <summary>Opens a window with the card by itself.</summary>
public sealed class OpenPopupBarnCardViewExt : BarnCardViewExt
{
    [Authored] private Button _openButton = null!;

    /// <summary>Whether the card can be upgraded in the popup that opens.</summary>
    [Authored] private bool _isInteractable = true;

    protected override void InitializeImpl() =>
        this.Hear(_openButton, () => Card.ShowCardPopup(new CardPopupShowInfo { IsInteractable = _isInteractable }));
}

/// <summary>Shows whether copies of the card are missing; shows nothing at the last level.</summary>
public sealed class InProgressStateSwitcherViewExt : BarnCardViewExt
{
    [Authored] private SwitcherValueContainer<State> _stateSwitcher = new();

    public enum State
    {
        None = 0,
        InProgress = 1,
        AvailableForUpgrade = 2,
    }

    protected override void InitializeImpl()
    {
        this.Follow(Card.ProgressToNext, Refresh);
        this.Hear(Card.SaveData.CurrentExpValue, Refresh);
    }

    private void Refresh() => _stateSwitcher.ApplyState(
        Card.Progression.IsMax ? State.None : Card.CanUpgradeByProgress ? State.AvailableForUpgrade : State.InProgress);
}
