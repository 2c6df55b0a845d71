using Farmstead.Core;
using Farmstead.Ui;

namespace Farmstead.Skins;

/// <summary>A piece of clothing in the list that can be chosen to make another one better.</summary>
public sealed class UpgradeItemShopUiElementExt : ActionSkinUiElementExt
{
    [Authored] private SwitchableUiElementBase _selectedSwitchable = null!;

    /// <summary>Says how much experience the piece of clothing is worth.</summary>
    [Authored] private TextUniversal? _expText;

    [Authored] private string _expFormat = "+{0}";

    public event Action<UpgradeItemShopUiElementExt>? OnTrySelect;

    public ChangeableValue<bool> IsSelected { get; } = new();

    public float CurrentExp => SkinElement.Entity is { Reward: IExpReward reward } entity ? reward.CurrentExp(entity) : 0;

    public override void SetNewEntity(SkinRewardEntity entity) => _expText?.SetText(_expFormat, CurrentExp);

    protected override void InitializeImpl()
    {
        base.InitializeImpl();
        IsSelected.Value = false;
        this.Follow(IsSelected, _selectedSwitchable.SwitchActivity);
    }

    protected override void OnActionButtonClicked() => OnTrySelect?.Invoke(this);
}
