using Farmstead.Core;
using Farmstead.Levels;
using Farmstead.Ui;

namespace Farmstead.Cards;

/// <summary>Shows a recipe of the barn, in the grid, by itself or as a reward.</summary>
public sealed class BarnBlueprintView
    : BoundView<BarnBlueprintView, BarnBlueprintEntity, BarnBlueprintViewExt>, ICardsContainerView
{
    private const int RarityPriority = 1000;
    private const int CreatablePriority = 100;

    public bool IsPurchased => Entity.Save.Count.Value > 0;

    public Component CardViewRoot => this;

    public int CardsContainerSortGroup => 10;

    public int CardsContainerSortPriority =>
        Entity.Reward.Rarity.Priority * RarityPriority + (Entity.CanCreate.Value ? CreatablePriority : 0);

    public string CardsContainerSortTieBreaker => Entity.Reward.FileName;
}

/// <summary>A part of a recipe's view that shows one thing about the recipe.</summary>
public abstract class BarnBlueprintViewExt : OwnedPart<BarnBlueprintView>
{
    public BarnBlueprintView View => Owner;

    /// <summary>The shown recipe; none while the view is empty.</summary>
    protected BarnBlueprintEntity Blueprint => Owner.Entity;
}

/// <summary>Shows the card that the recipe makes.</summary>
public sealed class CardViewInitBlueprintViewExt : BarnBlueprintViewExt
{
    [Authored] private BarnCardView _view = null!;

    protected override void InitializeImpl() => _view.ShowFor(this, Blueprint.TargetCard, View.CanvasVisual);
}

public sealed class SpriteBlueprintViewExt : BarnBlueprintViewExt
{
    [Authored] private Image _image = null!;

    protected override void InitializeImpl() => _image.Sprite = Blueprint.Reward.UiInfo("").Sprite;
}

public sealed class NameBlueprintViewExt : BarnBlueprintViewExt
{
    [Authored] private TextUniversal _nameText = null!;

    protected override void InitializeImpl() => _nameText.SetText(Blueprint.Reward.Name, true);
}

/// <summary>Writes how many of the recipe the player has.</summary>
public sealed class CountBlueprintViewExt : BarnBlueprintViewExt
{
    [Authored] private TextUniversal _countText = null!;
    [Authored(Text = true)] private string _countTextFormat = "x{0}";

    protected override void InitializeImpl() =>
        this.Follow(Blueprint.Save.Count, count => _countText.SetText(_countTextFormat, count));
}

/// <summary>Shows how many of the copies that the recipe takes are there.</summary>
public sealed class IngredientsBlueprintViewExt : BarnBlueprintViewExt
{
    [Authored] private ProgressUiElementBase _progress = null!;
    [Authored] private TextUniversal _countText = null!;

    /// <summary>What is shown while there are enough copies of each card that the recipe takes.</summary>
    [Authored] private SwitchableUiElementBase _enoughSwitcher = null!;

    protected override void InitializeImpl()
    {
        foreach (var merge in Blueprint.MergeCards) this.Hear(merge.CurrentProgress, Refresh);
        Refresh();
    }

    private void Refresh()
    {
        var cards = Blueprint.MergeCards;
        var (there, taken) = (cards.Sum(static card => card.UsableCount), cards.Sum(static card => card.TargetCount));
        _progress.ApplyProgress((float)there / taken);
        _countText.SetText("{0}/{1}", there, taken);
        _enoughSwitcher.SwitchActivity(there == taken);
    }
}

/// <summary>Paints the signs that tell how rare the recipe's result is.</summary>
public sealed class RaritySetupBlueprintViewExt : BarnBlueprintViewExt
{
    /// <summary>The name of the look in which the recipe's rarity is shown here; see <see cref="BarnRarityInfoTag"/>.</summary>
    [Authored(Words = typeof(BarnRarityInfoTag))] private string _tag = "";

    [Authored] private RarityInfoView _view = null!;

    protected override void InitializeImpl() => _view.Initialize(Blueprint.Reward.Rarity.UiInfo(_tag));
}

/// <summary>Opens a window with the recipe by itself.</summary>
public sealed class BlueprintOpenPopupViewExt : BarnBlueprintViewExt
{
    [Authored] private Button _openPopupButton = null!;

    protected override void InitializeImpl() => this.Hear(_openPopupButton, () => Blueprint.ShowPopup());
}

/// <summary>Switches a part of a recipe's view on or off.</summary>
public abstract class SwitcherBlueprintViewExt : BarnBlueprintViewExt
{
    [Authored] private SwitchableUiElementBase _switcher = null!;

    protected abstract ChangeableValue<bool> IsOn { get; }

    protected override void InitializeImpl() => this.Follow(IsOn, _switcher.SwitchActivity);
}

/// <summary>What is shown when the first copy of the recipe comes out of a pack, but not with further copies.</summary>
public sealed class DropNewSwitcherBlueprintViewExt : BarnBlueprintViewExt
{
    [Authored] private SwitchableUiElementBase _newSwitcher = null!;

    protected override void InitializeImpl()
    {
        _newSwitcher.SwitchActivity(Blueprint is { IsFirstDrop: true, Save.IsNew.Value: true });
        Blueprint.IsFirstDrop = false;
    }
}

/// <summary>Switches something on while the recipe can be used.</summary>
public sealed class CanCreateBlueprintViewExt : SwitcherBlueprintViewExt
{
    protected override ChangeableValue<bool> IsOn => Blueprint.CanCreate;
}

/// <summary>Switches a part of the interface on until the player has looked at the recipe.</summary>
public sealed class NewSwitcherBlueprintViewExt : SwitcherBlueprintViewExt
{
    protected override ChangeableValue<bool> IsOn => Blueprint.Save.IsNew;
}

/// <summary>Switches a part of the interface on while the recipe can be used and the player has already looked at it.</summary>
public sealed class NotificationSwitchBlueprintViewExt : SwitcherBlueprintViewExt
{
    protected override ChangeableValue<bool> IsOn => Blueprint.IsNotification;
}

/// <summary>Switches an element of the interface on while the player has the recipe that is shown.</summary>
public sealed class HasBlueprintViewExt : BarnBlueprintViewExt
{
    [Authored] private SwitchableUiElementBase _hasBlueprintSwitcher = null!;

    protected override void InitializeImpl() =>
        this.Follow(Blueprint.Save.Count, count => _hasBlueprintSwitcher.SwitchActivity(count > 0));
}

/// <summary>Shows the cards that the recipe takes.</summary>
public sealed class CreateMergeItemsBlueprintViewExt : BarnBlueprintViewExt
{
    private readonly List<MergeItemView> _views = [];

    /// <summary>The place for the views of the recipe's ingredients.</summary>
    [Authored] public SceneObject ViewsRoot { get; set; } = null!;

    [Authored] private MergeItemView _viewPrefab = null!;

    public IReadOnlyList<MergeItemView> Views => _views;

    protected override void InitializeImpl()
    {
        foreach (var merge in Blueprint.MergeCards) _views.Spawn(_viewPrefab, ViewsRoot, merge, View.CanvasVisual);
    }

    protected override void DisposeImpl() => _views.Release();
}

/// <summary>Uses the recipe when the player presses a button.</summary>
public sealed class CreateBlueprintViewExt : BarnBlueprintViewExt
{
    /// <summary>Raised when something that the recipe takes is missing.</summary>
    public event Action? OnFailCreate;

    [Authored] public Button CreateButton { get; private set; } = null!;

    protected override void InitializeImpl() => this.Hear(CreateButton, Create);

    private void Create()
    {
        if (!Blueprint.CanCreate.Value)
        {
            OnFailCreate?.Invoke();
            return;
        }
        Blueprint.ShowCreatePopup();
        (View.CanvasVisual as PopupBase)?.ClosePopup();
    }
}

/// <summary>Answers a press on the recipe when something that it takes is missing.</summary>
public abstract class FailBlueprintViewExt : BarnBlueprintViewExt
{
    protected CreateBlueprintViewExt Main { get; private set; } = null!;

    protected override void CreateImpl() => Main = View.Exts.GetExt<CreateBlueprintViewExt>()!;

    protected override void InitializeImpl()
    {
        Main.OnFailCreate += OnFailed;
        this.AtEnd(() => Main.OnFailCreate -= OnFailed);
    }

    protected abstract void OnFailed();
}

/// <summary>Says in a bubble what is missing for the recipe.</summary>
public sealed class ShowBubbleOnFailBlueprintViewExt : FailBlueprintViewExt
{
    [Authored] private UniversalInfoBubble _bubble = null!;
    [Authored(Text = true)] private string _bubbleText = "";

    /// <summary>What a tap on the recipe's button says if the cards are there, but no recipe is.</summary>
    [Authored(Text = true)] private string _noRecipeText = "";

    /// <summary>What a tap on the recipe's button says if nothing is missing, but the card is at its best.</summary>
    [Authored(Text = true)] private string _doneText = "";

    protected override void OnFailed() => ScreensManager.Instance.Exts.GetExt<ScreensInfoBubbleController>()
        ?.ShowText(_bubble, Main.CreateButton.Rectangle,
            Blueprint.IsDone ? _doneText : Blueprint.Save.Count.Value == 0 ? _noRecipeText : _bubbleText);
}

/// <summary>Shakes the cards that are missing for the recipe, one after another.</summary>
public sealed class AnimateLockedCardsOnFailBlueprintViewExt : FailBlueprintViewExt
{
    /// <summary>Seconds from one card to the next when the cards that a recipe lacks shake one after another.</summary>
    [Authored] private float _delayBetween = 0.1f;

    protected override void OnFailed()
    {
        var delay = 0f;
        foreach (var view in View.Exts.GetExt<CreateMergeItemsBlueprintViewExt>()?.Views ?? [])
        {
            if (view.Entity.IsUpgradeAvailable.Value || view.Exts.GetExt<DisabledAnimationMergeItemViewExt>() is not { } shake)
                continue;
            shake.Sequence.StartShowDelay = delay;
            shake.Sequence.AnimateShow();
            delay += _delayBetween;
        }
    }
}

/// <summary>Shows the offer of a free pack when the recipe cannot be used.</summary>
public sealed class SpawnOfferViewOnShowIfCantCreate : BarnBlueprintViewExt
{
    protected override void InitializeImpl()
    {
        if (!Blueprint.CanCreate.Value) BarnCycleRewardSpawnPopupExt.TrySpawn(View.CanvasVisual);
    }
}
