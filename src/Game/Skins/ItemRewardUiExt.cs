using Farmstead.Core;
using Farmstead.Rewards;
using Farmstead.Ui;

namespace Farmstead.Skins;

/// <summary>Says of a piece of clothing, or of the drawing for one, how rare it is and what it brings.</summary>
public sealed class ItemRewardUiExt : RewardUiExt
{
    /// <summary>The cell under the piece, in the look of its rarity.</summary>
    [Authored] private Image? _cell;

    /// <summary>On for clothes, not for the drawings for them.</summary>
    [Authored] private SwitchableUiElementBase? _itemSwitcher;

    [Authored] private RarityUiElementBase? _rarity;
    [Authored] private TextUniversal? _incomeText;

    /// <summary>The text of a piece of clothing: {0} is how much it adds to the income, in percent.</summary>
    [Authored(Text = true)] private string _incomeFormat = "{0}";

    /// <summary>The text of a piece that adds to something else: by how much, and to what.</summary>
    [Authored(Text = true)] private string _otherFormat = "+{0} {1}";

    /// <summary>On when the piece adds to the income.</summary>
    [Authored] private SwitchableUiElementBase? _incomeSwitcher;

    /// <summary>On when the cell also says what the piece brings.</summary>
    [Authored] private SwitchableUiElementBase? _bonusSwitcher;

    /// <summary>On when the player has no other piece like this one.</summary>
    [Authored] private SwitchableUiElementBase? _newSwitcher;

    private Sprite? _plainCell;

    protected override void CreateImpl() => _plainCell = _cell?.Sprite;

    protected override void InitializeImpl()
    {
        var item = RewardView.Reward as ILocalSkinReward;
        var rarity = item?.RarityConfig;
        if (_cell is not null) _cell.Sprite = rarity?.UiInfo(null).Sprite ?? _plainCell;
        _itemSwitcher?.SwitchActivity(rarity is not null);
        _newSwitcher?.SwitchActivity(
            item?.SkinEntity(0).SaveData is not BlueprintExtendData { Count: > 1 } && item?.SkinEntity(1).Index < 0);
        ShowBonus(item as IItemSkinReward);
        if (rarity is not null) _rarity?.Initialize(rarity);
    }

    private void ShowBonus(IItemSkinReward? item)
    {
        var income = item?.RarityConfig.IncomeProfit?.ValueCurveByLevel.Evaluate(0) ?? 0;
        var other = income > 0 ? null : item?.CharacterSkinInfo.ProfitInfos.FirstOrDefault();
        _incomeSwitcher?.SwitchActivity(income > 0);
        _bonusSwitcher?.SwitchActivity(income > 0 || other is not null);
        if (other is { Config: var channel })
            _incomeText?.SetText(
                channel.Tell(_otherFormat, channel.ValueConvert.GetUiValue(other.ValueCurveByLevel.Evaluate(0))), false);
        else _incomeText?.SetText(income > 0 ? _incomeFormat : "", StringUtils.FloatingToString(income * 100, 0));
    }
}

/// <summary>Shows an object for clothes that are worth putting on.</summary>
public sealed class BetterItemRewardUiExt : RewardUiExt
{
    [Authored] private SwitchableUiElementBase _switchable = null!;

    protected override void InitializeImpl()
    {
        _switchable.SwitchActivity(
            RewardView.Reward is IItemSkinReward piece && LocalSkinsHandler.Instance.FindBest(piece) is not null);
    }
}
