using Farmstead.Core;
using Farmstead.Skins;
using Farmstead.Ui;

namespace Farmstead.Economy;

/// <summary>A piece that Robin wears, and how much income it brings.</summary>
public sealed class LevelStationInventoryUiElement : Component
{
    [Authored] private SkinView _skinUi = null!;
    [Authored] private TextUniversal _profitText = null!;

    /// <summary>{0} is how much.</summary>
    [Authored(Text = true)] private string _profitFormat = "{0}";

    /// <summary>How it comes and goes. A move is written for the right side, and mirrored on the left one.</summary>
    [Authored] private DynamicShowHideUiElementsSequence _showHideDynamic = new();

    private SkinSlot _slot;
    private MoveUiTweenSettings? _moveTweenSettings;
    private bool _isCreated;

    public void Initialize(SkinSlot slot, ICanvasVisual canvasVisual, bool isLeft = false)
    {
        Create();
        _skinUi.Initialize(slot.SkinReward!.Skin, canvasVisual);
        LocalSkinsHandler.Instance.OnSkinChanged += OnSkinChanged;
        Refresh(slot);
        if (_moveTweenSettings is { } move)
            (move.StartValue, move.EndValue) = (PutAside(move.StartValue, isLeft), PutAside(move.EndValue, isLeft));
        _showHideDynamic.Show();
    }

    /// <summary>It goes back to its pool when it has gone.</summary>
    public void Dispose()
    {
        LocalSkinsHandler.Instance.OnSkinChanged -= OnSkinChanged;
        _skinUi.Dispose();
        _showHideDynamic.Hide(() => PoolUtils.ReturnObject(this));
    }

    private static Vector3 PutAside(Vector3 place, bool isLeft) => place with { X = Math.Abs(place.X) * (isLeft ? -1 : 1) };

    private void Create()
    {
        if (_isCreated) return;
        _isCreated = true;
        _showHideDynamic.Create();
        if (_showHideDynamic.ShowAnimation?.TryGetTween<MoveUiAnimationTween>(out var move) == true)
            _moveTweenSettings = move.MoveUiSettings;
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
