using Farmstead.Core;
using Farmstead.Levels;
using Farmstead.Money;
using Farmstead.Offers;
using Farmstead.Ui;

namespace Farmstead.Cards;

/// <summary>The button that upgrades a card and takes the price.</summary>
public sealed class UpgradeMainCardViewExt : BarnCardViewExt
{
    /// <summary>The key under which the card tells its upgrade button whether it can be upgraded.</summary>
    public const string MainKey = "barn_card";

    [Authored] public MultiStateUiController UpgradeButton { get; private set; } = null!;

    protected override void InitializeImpl()
    {
        Card.UpgradeInfo.FullInitState(UpgradeButton);
        this.Follow(Card.UpgradeValue, price => UpgradeButton.SpendImpl!.SetSpendValue(price, false));
        this.Follow(Card.UpgradeAvailable, isAvailable => UpgradeButton.SpendImpl!.CanSpend.SetValue(MainKey, isAvailable));
        this.Hear(UpgradeButton, Upgrade);
    }

    private void Upgrade()
    {
        Card.UpgradeCardForce();
        // The same button only says what is missing now.
        if (!UpgradeButton.SpendImpl!.CanSpend.Result) DoublePress.ChangeThing();
    }
}

/// <summary>Names the recipes that need the copies which the card's next level would take.</summary>
public sealed class NeededForRecipesCardViewExt : BarnCardViewExt
{
    [Authored] private TextUniversal _text = null!;

    /// <summary>The text on a card that recipes need: {0} are those recipes.</summary>
    [Authored(Text = true)] private string _textFormat = "{0}";

    protected override void InitializeImpl()
    {
        this.Hear(Card.SaveData.CollectedExpValue, Refresh);
        this.Follow(Card.ProgressToNext, Refresh);
    }

    private void Refresh()
    {
        var recipes = Card.CanUpgradeByProgress ? Card.Manager.FindRecipesInNeed(Card).ToList() : [];
        _text.Object.Active = recipes.Count > 0;
        var names = recipes.Select(static recipe => Texts.Get(recipe.Reward.UiInfo(null).Name));
        if (recipes.Count > 0) _text.SetText(_textFormat, string.Join(", ", names));
    }
}

/// <summary>Helps the player when an upgrade of a card is not possible.</summary>
public abstract class UpgradeBaseViewExt : BarnCardViewExt
{
    protected UpgradeMainCardViewExt Main { get; private set; } = null!;

    protected override void CreateImpl() => Main = View.Exts.GetExt<UpgradeMainCardViewExt>()!;

    protected override void InitializeImpl()
    {
        Main.UpgradeButton.OnFailedEvent += Fail;
        this.AtEnd(() => Main.UpgradeButton.OnFailedEvent -= Fail);
    }

    /// <param name="key">What was missing for the card's upgrade.</param>
    protected abstract void OnFailed(string key);

    /// <summary>
    /// Answers a press for an upgrade that cannot be paid. A card whose copies are missing, too, gets no offer of stamps.
    /// </summary>
    private void Fail() => OnFailed(
        Card.CanUpgradeByProgress ? Main.UpgradeButton.InvokeEventKey : UpgradeMainCardViewExt.MainKey);
}

/// <summary>Says that copies of the card are missing.</summary>
public sealed class ShowBubbleForCardOnFailCardViewExt : UpgradeBaseViewExt
{
    [Authored] private UniversalInfoBubble _bubble = null!;
    [Authored(Text = true)] private string _bubbleText = "";

    protected override void OnFailed(string key)
    {
        if (key == UpgradeMainCardViewExt.MainKey)
            ScreensManager.Instance.Exts.GetExt<ScreensInfoBubbleController>()
                ?.ShowText(_bubble, Main.UpgradeButton.Rectangle, _bubbleText);
    }
}

/// <summary>Shows the offer of a free pack when copies of the card are missing.</summary>
public sealed class ShowCycleOnFailCardViewExt : UpgradeBaseViewExt
{
    protected override void OnFailed(string key)
    {
        if (key == UpgradeMainCardViewExt.MainKey) BarnCycleRewardSpawnPopupExt.TrySpawn(View.CanvasVisual);
    }
}

/// <summary>A button that sells barn stamps when the player has too few.</summary>
public sealed class ShowSpendBuyOnFailViewExt : UpgradeBaseViewExt
{
    protected override void OnFailed(string key)
    {
        if (key == SpendMultiButtonStateComponent.SpendKey
            && Main.UpgradeButton.SpendImpl!.TryGetExt<SpendBuySpendButtonExt>(out var offer)) offer.ApplyPopup();
    }
}
