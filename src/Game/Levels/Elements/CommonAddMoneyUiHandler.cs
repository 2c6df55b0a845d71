using Farmstead.Core;
using Farmstead.Ui;

namespace Farmstead.Levels;

/// <summary>Tells when money is added, with the words to show and their colour.</summary>
public interface ICommonAddMoneyController
{
    event Action<string, Color>? OnMoneyAdd;
}

/// <summary>A request to show a screen that has something to tell about money.</summary>
public interface ICommonAddMoneyUiShowInfo
{
    ICommonAddMoneyController AddMoneyController { get; }
}

/// <summary>Lets a number rise whenever the screen's request tells of money.</summary>
public sealed class CommonAddMoneyUiHandler : Component, IScreenComponent
{
    [Authored] private AnimatedNumberInfoUiElement _animatedNumber = null!;

    /// <summary>Where the numbers appear.</summary>
    [Authored] private Transform _spawnPoint = null!;

    private ICommonAddMoneyController? _controller;

    public ICanvasVisual VisualRoot { get; set; } = null!;

    public void Show()
    {
        if (VisualRoot.ShowData is not ICommonAddMoneyUiShowInfo { AddMoneyController: { } controller }) return;
        _controller = controller;
        controller.OnMoneyAdd += ShowNumber;
    }

    public void Hide()
    {
        if (_controller is not null) _controller.OnMoneyAdd -= ShowNumber;
        _controller = null;
    }

    private void ShowNumber(string value, Color color)
    {
        var number = PoolUtils.GetFromPool(_animatedNumber, _spawnPoint.Object);
        number.SetupForTransform(_spawnPoint);
        number.Initialize(value, color);
    }
}
