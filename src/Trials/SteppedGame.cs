using Farmstead.Levels;
using Farmstead.Saving;
using Farmstead.Start;
using SkiaSharp;

namespace Farmstead.Trials;

/// <summary>The game without window and sound, as fast as it goes. Only what somebody wants to see is drawn.</summary>
public sealed class SteppedGame : IDisposable
{
    private const double FrameSeconds = 1 / 30.0;

    /// <summary>
    /// The folder of rasterised pictures is shared by all trials, which come and go, each with an empty data folder.
    /// </summary>
    private static readonly string PictureCache = Path.Combine(Path.GetTempPath(), "farmstead-pictures");

    private readonly SteppedTime _time;
    private readonly SkiaRenderer _renderer = new();
    private readonly Border _border;
    private readonly Vector2 _size;

    /// <param name="time">
    /// The calendar, where it goes on after an earlier game; else it begins now, or when the folder's game was last saved.
    /// </param>
    public SteppedGame(Request request, string dataFolder, SteppedTime? time = null)
    {
        GameStart.OpenFont();
        _time = time ?? new SteppedTime(FindStart(dataFolder));
        _size = request.Size;
        _border = new Border(request.ContentFolder);
        Host = GameStart.CreateHost(
            request, dataFolder, new NoPlatform { Locale = request.Locale }, new SilentOutput(), _time, PictureCache);
        if (!request.IsFirstStart) FirstStart.Pass();
        Host.Screen.Fit(_size);
        Host.Drawing.Pictures.IsStill = true;
    }

    public EngineHost Host { get; }

    /// <summary>The automatic player that plays the game; none leaves the game alone.</summary>
    public AutomaticPlayer? Player { get; set; }

    /// <summary>Lets the game load until the player may play.</summary>
    public void WaitUntilPlayable()
    {
        const double Limit = 60;
        for (var time = 0.0; !GameStart.IsPlayable; time += FrameSeconds)
        {
            if (time > Limit)
                throw new InvalidOperationException($"The game could not be played {Limit} seconds after its start.");
            Host.WaitForDisks();
            Step();
        }
        Wait(1);
    }

    /// <summary>Begins a level anew, as somebody who has played up to it.</summary>
    /// <param name="number">Counted through all places, from 1; past the last one the second round begins.</param>
    /// <param name="withLuggage">Whether the player has the gems, clothes, cards and talents of somebody who comes there.</param>
    public void GoToLevel(int number, bool withLuggage = true)
    {
        WaitUntilPlayable();
        var provider = LevelsManager.Instance.MainProvider;
        var count = provider.Config.LevelsCount;
        var leftOut = provider.Config.FirstRoundOnlyLevelsCount;
        if (number < 1 || number > 2 * count - leftOut) throw new UsageException($"There is no level {number}: expected 1 to {2 * count - leftOut}.");
        var (level, location) = provider.Config.LevelInfoByNumber(number > count ? number + leftOut : number);
        var roundsBefore = (number - 1) / count * provider.Config.LocationInfos.Count;
        provider.Save.CurrentLocationIndex = roundsBefore + location!.Index;
        provider.Save.CurrentLocationLevelIndex = level!.Index;
        provider.Save.CompletedLevelsCount.Value = number - 1;
        for (var earlier = 1; earlier < Math.Min(number, count + 1); earlier++)
        {
            var (earlierLevel, earlierLocation) = provider.Config.LevelInfoByNumber(earlier);
            provider.SaveLevelProgress(earlierLevel!.Name, CommonLevelSaveInfo.CompletedDefault);
            provider.Save.IsCelebrated |= earlierLocation!.LocationImpl is LocalLocationInfoImpl { CelebrationGifts.Count: > 0 };
        }
        if (withLuggage) Luggage.Give(number);
        StovanicSave.Instance.GetData<MainLevelSaveData>()!.LevelSave = null;
        BeginLevel();
    }

    /// <summary>Lets the level begin again with what is saved of it.</summary>
    public void BeginLevel()
    {
        var creation = LocalGameManager.Instance.CreateMainLevel(StartLevelType.ReturnInCommon);
        while (!creation.IsCompleted) Step();
        creation.GetAwaiter().GetResult();
        LevelDebugging.RememberWay();
        Wait(1);
    }

    public void Wait(double seconds)
    {
        for (; seconds > 1e-6; seconds -= FrameSeconds) Step(Math.Min(seconds, FrameSeconds));
    }

    /// <summary>Minimises the game's window for a given time.</summary>
    public void Leave(TimeSpan time)
    {
        Host.Application.SetPaused(true);
        _time.Advance(time);
        Host.Application.SetPaused(false);
        Step();
    }

    /// <summary>Runs one frame of the game and writes its picture into a file.</summary>
    /// <param name="withPlaces">Shows what things are called and where they stand.</param>
    /// <param name="screen">A window to which the names and places are limited.</param>
    public void Draw(string path, bool withPlaces = false, SceneObject? screen = null)
    {
        Step(FrameSeconds, draw: true);
        _border.AddTo(Host.Drawing.List, Host.Screen);
        var picture = _renderer.Render(Host.Drawing.List, (int)_size.X, (int)_size.Y);
        if (withPlaces)
        {
            using var canvas = new SKCanvas(picture);
            new PlacesOverlay(canvas).Draw(screen);
        }
        PictureFile.Write(path, file => picture.Encode(file, SKEncodedImageFormat.Png, 100));
    }

    public void Step(double seconds = FrameSeconds, bool draw = false)
    {
        Player?.Play();
        _time.Advance(TimeSpan.FromSeconds(seconds));
        var wasPlayable = GameStart.IsPlayable;
        Host.Step(seconds, draw);
        GameStart.Continue(Host, wasPlayable);
    }

    public void Dispose()
    {
        Host.Dispose();
        _renderer.Dispose();
    }

    /// <summary>
    /// A game without a window runs faster than real time, so its last save may lie in the future. The next game begins no
    /// earlier, since no player returns before they have left.
    /// </summary>
    private static DateTimeOffset FindStart(string dataFolder)
    {
        var now = TimeProvider.System.GetLocalNow();
        try
        {
            var date = OwnStovanicSaveData.LoadSaveDate(new FolderDisk(dataFolder));
            var saved = new DateTimeOffset(DateTime.SpecifyKind(date, DateTimeKind.Utc));
            return saved > now ? saved.ToOffset(now.Offset) : now;
        }
        catch (Exception failure) when (failure is IOException or UnauthorizedAccessException)
        {
            // The game itself reports a save that it could not read.
            return now;
        }
    }
}
