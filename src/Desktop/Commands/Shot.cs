namespace Farmstead.Desktop;

/// <summary>Writes a picture of the game.</summary>
internal static class Shot
{
    public static int Run(Request request, string dataFolder)
    {
        using var game = new SteppedGame(request, dataFolder);
        game.Wait(request.After);
        game.Draw(request.File);
        return 0;
    }
}
