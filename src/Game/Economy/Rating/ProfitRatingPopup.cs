using Farmstead.Core;
using Farmstead.Skins;
using Farmstead.Ui;

namespace Farmstead.Economy;

/// <summary>The request to explain a level's rating.</summary>
public sealed class ProfitRatingPopupShowInfo : PopupShowInfo
{
    public required LevelRatingController RatingController { get; init; }
}

/// <summary>Explains the rating of a level's income, with what Robin's clothes add to it.</summary>
public sealed class ProfitRatingPopup : PopupBase
{
    [Authored] private ProfitRatingView _view = null!;

    /// <summary>The template for a piece of clothing that Robin wears.</summary>
    [Authored] private LevelStationInventoryUiElement _skinPrefab = null!;

    [Authored] private SceneObject _elementsRoot = null!;

    private readonly List<LevelStationInventoryUiElement> _uiElements = [];

    protected override void ShowImpl()
    {
        if (ShowData is not ProfitRatingPopupShowInfo info) return;
        _view.Initialize(info.RatingController, this);
        foreach (var slot in LocalSkinsHandler.Instance.Slots.Values)
        {
            var element = PoolUtils.GetFromPool(_skinPrefab, _elementsRoot);
            element.Initialize(slot, this);
            _uiElements.Add(element);
        }
    }

    protected override void HideImpl()
    {
        if (ShowData is ProfitRatingPopupShowInfo) _view.Dispose();
    }

    /// <summary>The views of Robin's clothes are disposed only when the window has gone.</summary>
    protected override void HideFinishImpl()
    {
        foreach (var element in _uiElements) element.Dispose();
        _uiElements.Clear();
    }
}
