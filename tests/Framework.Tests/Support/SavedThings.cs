using Farmstead.Outside;
using Farmstead.Saving;

namespace Farmstead.Tests;

internal static class SavedThings
{
    /// <summary>Signs the player in and loads what they own, as every start of the game does.</summary>
    public static void LoadSaves(this TestHost game)
    {
        game.Wait(AuthService.Instance.LoadingAwait());
        game.Wait(StovanicSave.Instance.LoadingAwait());
    }
}
