using Farmstead.Core;
using Farmstead.Levels;
using Farmstead.Money;
using Farmstead.Ui;

namespace Farmstead.Cafe;

/// <summary>A bubble that appears above an animal that can be fed, and is tapped like the animal itself.</summary>
public abstract class FeedableAnimalInfoBase : CharacterInfoBase, IClickComponent
{
    public FeedableAnimalExt Feedable { get; private set; } = null!;

    public void Setup(FeedableAnimalExt feedable)
    {
        Feedable = feedable;
        InitializeImpl();
    }

    public virtual void ProcessInputClick() => Feedable.Main.ProcessInputClick();

    protected virtual void InitializeImpl() { }

    protected override void DisposeImpl() => Feedable = null!;
}

/// <summary>What a hungry animal wants to eat and, where there is room for it, how much of that the player has.</summary>
public sealed class FeedAnimalInfo : FeedableAnimalInfoBase
{
    /// <summary>
    /// The text of the meal, with {0} for the colour, {1} for what the player has and {2} for what the animal eats.
    /// </summary>
    [Authored] private string _costTextFormat = "<color={0}>{1}</color>/{2}";

    [Authored] private string _canBuyFeedColor = "#4FA52C";
    [Authored] private string _noMoneyFeedColor = "#E8553D";
    [Authored] private Image _foodIcon = null!;
    [Authored] private TextUniversal? _costText;

    private ICurrencyHandler _currencyHandler = null!;

    protected override void InitializeImpl()
    {
        _currencyHandler = Feedable.Config.Food;
        _foodIcon.Sprite = Feedable.Config.Bowl;
        this.HearBalance(_currencyHandler, Refresh);
        Refresh();
    }

    private void Refresh()
    {
        if (_costText is null) return;
        var (balance, price) = (_currencyHandler.Balance, Feedable.FeedPriceInfo.Value);
        _costText.SetText(_costTextFormat,
            balance >= price ? _canBuyFeedColor : _noMoneyFeedColor, StringUtils.FloatingToString(balance),
            StringUtils.FloatingToString(price));
    }
}

/// <summary>The bubble that says for how long an animal is still full. A touch beside it lets it go.</summary>
public sealed class IdleAnimalInfo : FeedableAnimalInfoBase
{
    [Authored] private TextUniversal _satietyTimerText = null!;
    [Authored] private TimeVisualizeInfo _satietyTimerFormat = new();

    /// <summary>Makes the animal hungry at once.</summary>
    [Authored] private MultiStateUiController _skipSatietyButton = null!;

    /// <summary>The part of the animal's bubble that is pressed.</summary>
    [Authored] private BoxCollider _pressed = null!;

    /// <summary>A tap anywhere on the bubble presses its button.</summary>
    public override void ProcessInputClick() => _skipSatietyButton.CurrentState?.Press();

    protected override void InitializeImpl()
    {
        this.Follow(Feedable.HungerTimeLeft, left => _satietyTimerText.SetTime(left, _satietyTimerFormat));
        _skipSatietyButton.PurposeExt = Feedable.AnalyticsName;
        this.Hear(_skipSatietyButton, Feedable.SkipHunger);
        if (LocalGameManager.Instance.CurrentScreen is { } screen)
        {
            screen.OnAnyUiDownEvent += OnTouched;
            this.AtEnd(() => screen.OnAnyUiDownEvent -= OnTouched);
        }
        Feedable.IdleInfoShow();
    }

    protected override void HideImpl()
    {
        this.StopFollowing();
        Feedable.IdleInfoHide();
    }

    private void OnTouched()
    {
        if (Camera.Level is { } camera && Colliders.FindTopmost(camera.ScreenToWorld(Input.Position), ~0) == _pressed) return;
        Feedable.Main.InfoController.HideCurrentAnimatedSilent();
    }
}
