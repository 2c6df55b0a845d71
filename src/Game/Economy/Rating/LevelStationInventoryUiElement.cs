using Farmstead.Skins;
using Farmstead.Ui;

namespace Farmstead.Economy;

/// <summary>A piece that Robin wears, and how much income it brings.</summary>
public sealed class LevelStationInventoryUiElement : Component
{
    [Authored] private SkinView _skinUi = null!;
    [Authored] private TextUniversal _profitText = null!;

    private SkinSlot _slot;

    public void Initialize(SkinSlot slot, ICanvasVisual canvasVisual)
    {
        _skinUi.Initialize(slot.SkinReward!, canvasVisual);
        LocalSkinsHandler.Instance.OnSkinChanged += OnSkinChanged;
        Refresh(slot);
    }

    public void Dispose()
    {
        LocalSkinsHandler.Instance.OnSkinChanged -= OnSkinChanged;
        _skinUi.Dispose();
    }

    private void OnSkinChanged(SkinSlot slot)
    {
        if (slot.Key != _slot.Key) return;
        _skinUi.SetEntity(slot.SkinReward!);
        Refresh(slot);
    }

    private void Refresh(SkinSlot slot)
    {
        _slot = slot;
        if (slot.SkinInfo?.Rarity?.IncomeProfit is { } income)
            _profitText.SetText(income.Config.ValueConvert.GetUiValue(income.ValueCurveByLevel.Evaluate(slot.Level)), false);
    }
}
