using Farmstead.Core;
using Farmstead.Ui;

namespace Farmstead.Economy;

/// <summary>
/// Shows beside a station's popup which of the clothes that Robin wears bring income: what brings the most first.
/// </summary>
public sealed class LevelStationInventoryUiController : Component, IScreenComponent
{
    /// <summary>The panel of the popup. The clothes are on the side where it leaves more room.</summary>
    [Authored] private Rectangle _contentRoot = null!;

    /// <summary>There are no more, however much is worn.</summary>
    [Authored] private int _elementsCount = 4;

    [Authored] private SceneObject _elementsRoot = null!;

    /// <summary>A piece on the left side of the panel.</summary>
    [Authored] private LevelStationInventoryUiElement _leftElementPrefab = null!;

    /// <summary>A piece on its right side.</summary>
    [Authored] private LevelStationInventoryUiElement _rightElementPrefab = null!;

    private readonly List<LevelStationInventoryUiElement> _uiElements = [];

    public ICanvasVisual VisualRoot { get; set; } = null!;

    public void Show()
    {
        if (VisualRoot.ShowData is not StationPopupInfoBase info) return;
        var isLeft = _contentRoot.AnchoredPosition.X > VisualRoot.CanvasBehaviour.Rectangle.Size.X / 2;
        var worn = info.LocalSkinsHandler.Slots.Values
            .Where(static slot => slot.ItemSkinReward is { IsDefault: false } && slot.Income > 0)
            .OrderByDescending(static slot => slot.Income).ThenByDescending(static slot => slot.ItemSkinReward!.RewardWeight);
        foreach (var slot in worn.Take(_elementsCount))
        {
            var element = PoolUtils.GetFromPool(isLeft ? _leftElementPrefab : _rightElementPrefab, _elementsRoot);
            element.Initialize(slot, VisualRoot, isLeft);
            _uiElements.Add(element);
        }
    }

    public void Hide()
    {
        foreach (var element in _uiElements) element.Dispose();
        _uiElements.Clear();
    }
}
