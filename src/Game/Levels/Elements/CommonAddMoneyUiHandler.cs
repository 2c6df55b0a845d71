using Farmstead.Core;
using Farmstead.Ui;

namespace Farmstead.Levels;

/// <summary>Tells when the player gets money in the level, with the words to show for it and their colour.</summary>
public interface ICommonAddMoneyController
{
    event Action<string, Color>? OnMoneyAdd;
}

/// <summary>A request to show a screen that has something to tell about money.</summary>
public interface ICommonAddMoneyUiShowInfo
{
    ICommonAddMoneyController AddMoneyController { get; }
}

/// <summary>
/// Lets a number rise on the screen whenever the player gets money, if the screen was opened with something that tells of that.
/// </summary>
public sealed class CommonAddMoneyUiHandler : Component, IScreenComponent
{
    [Authored] private AnimatedNumberInfoUiElement _animatedNumber = null!;

    /// <summary>The point where the numbers about added money appear.</summary>
    [Authored] private Transform _spawnPoint = null!;

    public ICanvasVisual VisualRoot { get; set; } = null!;

    public void Show()
    {
        if (VisualRoot.ShowData is not ICommonAddMoneyUiShowInfo { AddMoneyController: { } controller }) return;
        controller.OnMoneyAdd += ShowNumber;
        this.AtEnd(() => controller.OnMoneyAdd -= ShowNumber);
    }

    private void ShowNumber(string value, Color color)
    {
        var number = PoolUtils.GetFromPool(_animatedNumber, _spawnPoint.Object);
        number.SetupForTransform(_spawnPoint);
        number.Initialize(value, color);
    }
}
