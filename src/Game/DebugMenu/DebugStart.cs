namespace Farmstead.DebugMenu;

/// <summary>Whether the debug menu and the cheats come along. A published game has neither, whatever it is asked for.</summary>
public static class DebugStart
{
    private static readonly PerHost<Wish> Wishes = new();

    public static bool IsWanted => Wishes.Value.IsWanted;

    /// <summary>Asks for the debug menu. To be called before the game starts.</summary>
    public static void AskForMenu()
    {
#if DEBUG
        Wishes.Value.IsWanted = true;
#endif
    }

    private sealed class Wish
    {
        public bool IsWanted { get; set; }
    }
}
