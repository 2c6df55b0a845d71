/*
 * Runs a game step by step and draws it to the requested file. The first step comes before Open,
 * and the wait after it, so a requested screen is also given that time before the picture is
 * drawn.
 */
using Farmstead.Ui;

namespace Farmstead.Desktop;

/// <summary>Writes a picture of the game.</summary>
internal static class Shot
{
    public static int Run(Request request, string dataFolder)
    {
        using var game = new SteppedGame(request, dataFolder);
        game.Step();
        if (request.Screen is { } screen) Open(screen);
        game.Wait(request.After);
        game.Draw(request.File, request.Places);
        return 0;
    }

    /// <summary>Puts a screen over whatever the game shows.</summary>
    private static void Open(string name)
    {
        // The name is tried as given, then below Screens, then below Popups; the first hit wins.
        var template = Content.Load<SceneObject>(name) ?? Content.Load<SceneObject>("Screens/" + name) ?? Content.Load<SceneObject>("Popups/" + name)
            ?? throw new UsageException($"There is no screen {name}: expected the path of a template below Resources, such as Screens/GameScreen.");
        if (template.Get<CanvasVisualBase>() is { } visual)
        {
            // A visual that is no popup must be a ScreenBase, or the cast throws.
            if (visual is PopupBase popup) ScreensManager.Instance.ShowPopup(popup);
            else ScreensManager.Instance.ShowScreen((ScreenBase)visual);
            return;
        }
        // A template without a visual of its own gets a new canvas to stand on.
        var canvas = Canvas.Create(name).Object;
        canvas.Add<Raycaster>();
        template.Instantiate(canvas);
    }
}
