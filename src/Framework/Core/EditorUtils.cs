using Farmstead.Life;

namespace Farmstead.Core;

public static class EditorUtils
{
    /// <summary>
    /// False once the program has begun to end. Components ask this when they are switched off, before they turn to a service:
    /// none may come back to life then.
    /// </summary>
    public static bool IsRuntime => EngineHost.IsRunning && !MainGameBehaviour.IsQuiting;
}
