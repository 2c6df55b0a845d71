using Farmstead.Core;
using Farmstead.Ui;

namespace Farmstead.Cards;

/// <summary>Shows a card that a recipe takes.</summary>
public sealed class MergeItemView : BoundView<MergeItemView, MergeEntity, MergeItemViewExt>;

/// <summary>A part of the view of a card that a recipe takes, which shows one thing about the card.</summary>
public abstract class MergeItemViewExt : OwnedPart<MergeItemView>
{
    public MergeItemView View => Owner;

    /// <summary>The recipe's ingredient that the view shows; none while it shows none.</summary>
    protected MergeEntity Merge => Owner.Entity;
}

public sealed class InitCardMergeViewExt : MergeItemViewExt
{
    [Authored] private BarnCardView _cardView = null!;

    protected override void InitializeImpl() => _cardView.ShowFor(this, Merge.TargetCard, View.CanvasVisual);
}

/// <summary>Writes how many copies of the card there are, and how many the recipe takes.</summary>
public sealed class ColoredTargetCountMergeViewExt : MergeItemViewExt
{
    [Authored] private TextUniversal _targetText = null!;

    /// <summary>The text of a card's copies: {0} are there, the recipe takes {1}; {2} is the colour.</summary>
    [Authored] private string _targetTextFormat = "<color=#{2}>{0}</color>/{1}";

    [Authored] private Color _availableColor = Color.White;
    [Authored] private Color _notAvailableColor = Color.White;

    protected override void InitializeImpl()
    {
        this.Follow(Merge.CurrentProgress, copies => _targetText.SetText(
            _targetTextFormat, MathUtils.RoundToInt(copies), Merge.TargetCount,
            (Merge.IsUpgradeAvailable.Value ? _availableColor : _notAvailableColor).ToHex()));
    }
}

/// <summary>What is shown while there are enough copies of the card for the recipe.</summary>
public sealed class IsUpgradeSwitcherMergeViewExt : MergeItemViewExt
{
    [Authored] private SwitchableUiElementBase _isAvailableSwitcher = null!;

    protected override void InitializeImpl() => this.Follow(Merge.IsUpgradeAvailable, _isAvailableSwitcher.SwitchActivity);
}

/// <summary>Shakes a card of the recipe when the player has too few of it.</summary>
public sealed class DisabledAnimationMergeItemViewExt : MergeItemViewExt
{
    [Authored] public DynamicUiElementsSequence Sequence { get; private set; } = null!;

    protected override void CreateImpl() => Sequence.Create();

    protected override void DisposeImpl() => Sequence.Close();
}
