using Farmstead.Core;
using Farmstead.Money;
using Farmstead.Rewards;
using Farmstead.Ui;
using PurchaseType = Farmstead.Outside.AnalyticsKeys.PurchaseType;

namespace Farmstead.Cards;

/// <summary>A request to use a recipe.</summary>
public sealed class CreateBarnBlueprintPopupShowInfo : PopupShowInfo
{
    public required BarnBlueprintEntity Blueprint { get; init; }
}

/// <summary>Lets the cards of a recipe fly into a pot, and gives the player the card that comes of it.</summary>
public sealed class CreateBarnBlueprintPopup : MergePopupBase
{
    /// <summary>Names the making of a card in the statistics.</summary>
    [Authored] private string _analyticsPurpose = "";

    /// <summary>The view of the new card that comes out of the pot, into which other cards have flown.</summary>
    [Authored] private BarnCardView _resultCardPrefab = null!;

    /// <summary>Tells beside the new card what it is called and good for.</summary>
    [Authored] private BarnCardView _resultCardView = null!;

    [Authored] private BarnBlueprintView _blueprintCardPrefab = null!;

    /// <summary>The animation of the pot: it is hit by each card that flies in.</summary>
    [Authored] private DynamicUiElementsSequence? _beakerAnimation;

    private readonly List<BarnCardView> _results = [];
    private readonly List<BarnBlueprintView> _blueprints = [];

    protected override IReadOnlyList<Component> Pieces =>
        _blueprints.FirstOrDefault()?.Exts.GetExt<CreateMergeItemsBlueprintViewExt>()?.Views ?? [];

    protected override void ShowImpl()
    {
        base.ShowImpl();
        if (ShowData is not CreateBarnBlueprintPopupShowInfo info) return;
        _results.Spawn(_resultCardPrefab, NewSkinRoot, info.Blueprint.TargetCard, this);
        _resultCardView.Initialize(info.Blueprint.TargetCard, this);
        var recipe = PoolUtils.GetFromPool(_blueprintCardPrefab, BlueprintRoot);
        _blueprints.Add(recipe);
        // The cards that the recipe takes lie beside it in this window.
        recipe.Exts.GetExt<CreateMergeItemsBlueprintViewExt>()?.ViewsRoot = MergeSkinsRoot;
        recipe.Initialize(info.Blueprint, this);
        StartMerge();
    }

    protected override void HideImpl()
    {
        base.HideImpl();
        _results.Release();
        _resultCardView.Dispose();
        _blueprints.Release();
    }

    protected override void PieceMerged() => _beakerAnimation?.AnimateShow();

    protected override bool TryFinishMerge()
    {
        _blueprints[0].Entity.CreateBlueprint(
            new ResourceChangeInfo(VisualAnalyticsId, _analyticsPurpose, PurchaseType.Untracked));
        return true;
    }
}
