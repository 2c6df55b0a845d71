using Farmstead.Core;
using Farmstead.Ui;

namespace Farmstead.Economy;

/// <summary>What is passed on to a screen that shows the player's characteristics when it is opened.</summary>
public interface IPlayerCharacteristicsScreenShowInfo
{
    PlayerCharacteristicsManager PlayerCharacteristicsManager { get; }
}

/// <summary>Lists the player's characteristics.</summary>
public sealed class PlayerCharacteristicsUiController : Component, IScreenComponent
{
    [Authored] private SceneObject _statsRoot = null!;
    [Authored] private PlayerCharacteristicsUiElement _statUiPrefab = null!;

    private readonly Dictionary<PlayerCharacteristicsType, PlayerCharacteristicsUiElement> _lines = [];

    public ICanvasVisual VisualRoot { get; set; } = null!;

    public void Show()
    {
        if (VisualRoot.ShowData is not IPlayerCharacteristicsScreenShowInfo { PlayerCharacteristicsManager: var manager }) return;
        foreach (var (type, characteristic) in manager.PlayerCharacteristics)
        {
            if (!_lines.TryGetValue(type, out var line)) _lines[type] = line = _statUiPrefab.Instantiate(_statsRoot);
            this.Follow(characteristic.OnValueAdded, () => line.Setup(characteristic));
        }
    }
}

/// <summary>One characteristic as a bar, with what would be won or lost.</summary>
public sealed class PlayerCharacteristicsUiElement : Component
{
    [Authored] private Image _icon = null!;
    [Authored] private TextUniversal _name = null!;
    [Authored] private Image _currentProgress = null!;

    /// <summary>
    /// The bar of a characteristic of the player that shows what would be won, below the one that shows what there is.
    /// </summary>
    [Authored] private Image _addProgress = null!;

    /// <summary>Shows how much of a player's characteristic would be lost, below the bar with its value.</summary>
    [Authored] private Image _lessProgress = null!;

    /// <summary>Shows one of the player's characteristics. What the player has nothing of is not shown.</summary>
    public void Setup(CurrentPlayerCharacteristicsInfo characteristic)
    {
        Object.Active = !MathUtils.IsEquals(characteristic.VisibleValue, 0);
        _icon.Sprite = characteristic.Config.Sprite;
        _name.SetText(characteristic.Config.Title, true);
        var current = characteristic.ClampedValue / characteristic.Config.MaxValue;
        var visible = characteristic.VisibleValue / characteristic.Config.MaxValue;
        _currentProgress.Amount = Math.Min(current, visible);
        _addProgress.Amount = visible;
        _lessProgress.Amount = current;
    }
}
