using Farmstead.Life;

namespace Farmstead.Core;

public static class EditorUtils
{
    /// <summary>
    /// Whether the program still runs, and has not begun to end. Components ask this when they are switched off, before they
    /// turn to a service: none may come back to life then.
    /// </summary>
    public static bool IsRuntime => EngineHost.IsRunning && !MainGameBehaviour.IsQuiting;
}
