using Farmstead.Core;
using Farmstead.Rewards;
using Farmstead.Ui;

namespace Farmstead.Skins;

/// <summary>
/// Writes on the tab of a kind of clothing how much of it the player has found. Clothes of which others were made still count,
/// and what everybody has is left out.
/// </summary>
public sealed class SkinsSelectionExt : SectionSelectionExt
{
    [Authored] private TextUniversal _countText = null!;

    /// <summary>The text of a kind of clothes: {0} that the player has found of {1} in all.</summary>
    [Authored] private string _countTextFormat = "{0}/{1}";

    protected override void InitializeImpl()
    {
        if (SelectionView.Section is not SkinShopSectionBase { SkinHandler: var store }) return;
        store.OnAddNewSkin += OnPiecesChanged;
        store.OnRemoveSkin += OnPiecesChanged;
        this.AtEnd(() =>
        {
            store.OnAddNewSkin -= OnPiecesChanged;
            store.OnRemoveSkin -= OnPiecesChanged;
        });
        Refresh(store);
    }

    private void OnPiecesChanged(SkinRewardEntity piece) => Refresh(piece.Handler);

    private void Refresh(ISkinHandler store)
    {
        var pieces = store.AvailableSkinsRewards.Values.Where(static piece => !piece.IsDefault).ToList();
        _countText.SetText(_countTextFormat, pieces.Count(IsFound), pieces.Count);

        bool IsFound(ISkinReward piece) => store.HasResource(piece) || (piece is RewardSO thing && FirstFinds.IsFound(thing));
    }
}
