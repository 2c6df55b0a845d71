using Farmstead.DebugMenu;
using Farmstead.Ui;

namespace Farmstead.Trials;

/// <summary>Saves a picture of the running game.</summary>
public static class Shot
{
    public static int Run(Request request, string dataFolder)
    {
        using var game = new SteppedGame(request, dataFolder);
        if (request.Level is { } level) game.GoToLevel(level);
        if (request.Play) game.Player = new AutomaticPlayer();
        if (request.After is { } seconds) game.Wait(seconds);
        else game.WaitUntilPlayable();
        SceneObject? opened = null;
        if (request.Screen is { } screen)
        {
            opened = Open(screen);
            // Some windows come up slowly, so the program waits for them before it takes the picture.
            game.Wait(2);
        }
        game.Draw(request.File, request.Places, opened);
        game.Host.Application.Quit();
        return 0;
    }

    /// <summary>Opens a screen or popup as the game would; any other template is shown in front of the game.</summary>
    public static SceneObject? Open(string name)
    {
        var template = Content.Load<SceneObject>(name) ?? Content.Load<SceneObject>("Popups/" + name)
            ?? Content.Load<SceneObject>("Screens/" + name)
            ?? throw new UsageException(
                $"There is no screen {name}: expected the path of a template below Resources, such as Popups/LanguagesPopup.");
        if (template.Get<PopupBase>() is { } popup)
            return ScreensManager.Instance.ShowPopup(popup, WindowExamples.FindAny(popup))?.Object;
        if (template.Get<ScreenBase>() is { } window)
        {
            WindowExamples.FindAny(window);
            return ScreensManager.Instance.ShowScreen(window)?.Object;
        }
        var canvas = Canvas.Create(name);
        canvas.SortingOrder = short.MaxValue;
        template.Instantiate(canvas.Object);
        return canvas.Object;
    }
}
