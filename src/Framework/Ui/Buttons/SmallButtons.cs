using Farmstead.Core;
using Farmstead.States;

namespace Farmstead.Ui;

/// <summary>A button that opens a page of the web.</summary>
public sealed class OpenUrlButton : ButtonBase
{
    [Authored] private UrlConfig _url = null!;

    protected override void Click() => _url.OpenLink();
}

/// <summary>A button that leads to another state of the game.</summary>
public sealed class ChangeGameStateButton : ButtonBase
{
    [Authored] public GameState SwitchState { get; private set; }

    protected override void Click() => GameStateManager.Instance.GameState = SwitchState;
}
