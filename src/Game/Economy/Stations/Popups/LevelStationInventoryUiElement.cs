using Farmstead.Core;
using Farmstead.Skins;
using Farmstead.Ui;

namespace Farmstead.Economy;

/// <summary>A piece of clothing that Robin wears, and how much income it brings.</summary>
public sealed class LevelStationInventoryUiElement : Component
{
    [Authored] private SkinView _skinUi = null!;
    [Authored] private TextUniversal _profitText = null!;

    /// <summary>How a station's popup says what a piece of clothing adds to the station: {0} is how much.</summary>
    [Authored(Text = true)] private string _profitFormat = "{0}";

    /// <summary>The animation with which the clothes in a station's window appear and disappear.</summary>
    [Authored] private DynamicShowHideUiElementsSequence _showHideDynamic = new();

    private SkinSlot _slot;
    private bool _isCreated;

    public void Initialize(SkinSlot slot, ICanvasVisual canvasVisual)
    {
        Create();
        _skinUi.Initialize(slot.SkinReward!.Skin, canvasVisual);
        LocalSkinsHandler.Instance.OnSkinChanged += OnSkinChanged;
        Refresh(slot);
        _showHideDynamic.Show();
    }

    /// <summary>The view of a piece of clothing goes back to its pool when it has gone.</summary>
    public void Dispose()
    {
        LocalSkinsHandler.Instance.OnSkinChanged -= OnSkinChanged;
        _skinUi.Dispose();
        _showHideDynamic.Hide(() => PoolUtils.ReturnObject(this));
    }

    private void Create()
    {
        if (_isCreated) return;
        _isCreated = true;
        _showHideDynamic.Create();
    }

    private void OnSkinChanged(SkinSlot slot)
    {
        if (slot.Key != _slot.Key) return;
        _skinUi.SetEntity(slot.SkinReward!.Skin);
        Refresh(slot);
    }

    private void Refresh(SkinSlot slot)
    {
        _slot = slot;
        if (slot.SkinInfo?.Rarity?.IncomeProfit is { } income)
            _profitText.SetText(_profitFormat, income.Config.ValueConvert.GetUiValue(slot.Income));
    }
}
