using System.Reflection;
using Farmstead.Configs;
using Farmstead.DebugMenu;
using Farmstead.Levels;
using Farmstead.Life;
using Farmstead.Start;

namespace Farmstead.Window;

/// <summary>This machine lacks something that no game runs without; the message says what.</summary>
public sealed class CannotStartException(string lack) : Exception(lack);

/// <summary>Sets the engine up for the game, in the same way for everything that the program can be asked to do.</summary>
public static class GameStart
{
    private const int FirstScene = 0;

    /// <summary>Whether everything is loaded and the player may play.</summary>
    public static bool IsPlayable => MainGameEntryPoint.IsCreated && MainGameEntryPoint.Instance.IsLaunched;

    /// <param name="pictureCache">Where rasterised pictures are kept; left out, with the player's files.</param>
    /// <param name="trials">Code beyond the game that also asks for content.</param>
    public static EngineHost CreateHost(StartRequest request, string dataFolder, IPlatform platform, ISoundOutput sound,
        TimeProvider? time = null, string? pictureCache = null, params Assembly[] trials)
    {
        if (!Directory.Exists(request.ContentFolder))
            throw new CannotStartException($"The game's content is missing: there is no folder {request.ContentFolder}.");
        var host = new EngineHost(new HostSettings
        {
            ContentFolder = request.ContentFolder,
            DataFolder = dataFolder,
            PictureCache = pictureCache ?? Path.Combine(dataFolder, "PictureCache"),
            Assemblies =
            [
                typeof(MainGameBehaviour).Assembly, typeof(MainGameEntryPoint).Assembly, typeof(GameServices).Assembly,
                .. trials,
            ],
            Platform = platform,
            SoundOutput = sound,
            Time = time ?? TimeProvider.System,
            Seed = request.Seed,
        });
        host.Content.Prepare(host.Disk, FirstScene);
        // A command that plays in a temporary folder must leave nothing beside that folder, so the accounts are kept there,
        // too.
        if (request.IsPlay || request.DataFolder is not null) AccountsFolder.Open(dataFolder);
        if (request.DebugMenu) DebugStart.AskForMenu();
        host.Scenes.Load(FirstScene);
        return host;
    }

    /// <summary>
    /// The first font takes long, since the drawing library reads all fonts of the system before. It does so beside everything
    /// else, and before freed memory goes straight back to the system, which would make it half as fast. The first picture has no
    /// text, so that it need not wait for that.
    /// </summary>
    public static void OpenFont() => Task.Run(static () =>
    {
        _ = Font.Main;
        NativeMemory.ReturnPictures();
    });

    /// <summary>
    /// Does what the start needs between frames, after each of them. Ends the program where nothing would follow: the log has
    /// told why.
    /// </summary>
    /// <param name="wasPlayable">Before the frame that has just passed.</param>
    public static void Continue(EngineHost host, bool wasPlayable)
    {
        if (host.Clock.Frame == 1) CheckFirstScene(host);
        if (host.Clock.Frame == 2) LoadConfigs();
        if (host.Application.HasGivenUp)
            throw new CannotStartException("The game ended before it could be played. What is wrong stands in the log.");
        if (wasPlayable || !IsPlayable) return;
        CheckLevel();
        LetGoOfStart();
    }

    private static void CheckFirstScene(EngineHost host)
    {
        if (host.Scenes.Active.Roots.Count == 0) throw new CannotStartException("The game cannot start without its first scene.");
    }

    /// <summary>
    /// Loads the catalog, which brings nearly all of the game's configs into memory. The player sees the first picture
    /// meanwhile.
    /// </summary>
    private static void LoadConfigs()
    {
        if (Content.Load<GameConfigsCatalog>(GameConfigsProvider.DefaultCatalogResourcePath) is null)
            throw new CannotStartException("The game cannot start without its catalog of configs.");
    }

    private static void CheckLevel()
    {
        if (LevelsManager.Instance.Provider?.CurrentLevel is null)
            throw new CannotStartException("The game cannot start without its level. What is wrong with it stands in the log.");
    }

    /// <summary>
    /// Gives back what only the start needed, most of all the text of the content files. The garbage collector would not do so
    /// by itself: it comes when new memory is wanted, and a game that is played wants none.
    /// </summary>
    private static void LetGoOfStart()
    {
        Content.ReleaseTemplates();
        GC.Collect(GC.MaxGeneration, GCCollectionMode.Aggressive);
    }
}
