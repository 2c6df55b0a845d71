using Farmstead.Money;
using Farmstead.Outside;
using Ads = Farmstead.Outside.AnalyticsKeys.Ads;

namespace Farmstead.Trials;

/// <summary>Counts the letters that a player reads who takes every one of them, in a game of its own.</summary>
internal sealed class Letters : IAnalyticsImplementation
{
    private const double FrameSeconds = 1 / 20.0;

    private const double Beginning = 75 * 60;

    /// <summary>The number of adverts that were read, by what they brought.</summary>
    private readonly Dictionary<string, int> _read = [];

    private Letters() { }

    public AnalyticsType Type => AnalyticsType.All;

    public int Count => _read.Values.Sum();

    /// <summary>Plays a game from its beginning and counts the adverts that are read.</summary>
    public static Letters ReadAsNewcomer(Request request)
    {
        var folder = Directory.CreateTempSubdirectory("farmstead-letters-").FullName;
        try
        {
            return Read(request, folder, Pace.FirstMorning, Beginning);
        }
        finally
        {
            Directory.Delete(folder, recursive: true);
        }
    }

    /// <summary>Plays one visit to a saved game, without changing it, and counts the adverts that are read.</summary>
    /// <param name="seconds">How long the visit lasts.</param>
    public static Letters ReadInVisit(Request request, string dataFolder, DateTimeOffset now, double seconds)
    {
        using var copy = new SavedCopy(dataFolder);
        return Read(request, copy.Path, now, seconds);
    }

    public void SendEvent(string eventName, IReadOnlyDictionary<string, object> parameters)
    {
        // A letter that lay open when the game was closed is reported at the next start, as one that was not read.
        if (eventName != Ads.VideoAdsWatch || Equals(parameters[Ads.Parameters.Result], Ads.AdShowedResult.Canceled)) return;
        var placement = (string)parameters["placement"];
        _read[placement] = _read.GetValueOrDefault(placement) + 1;
    }

    public void ForceSendAll() { }

    private static Letters Read(Request request, string folder, DateTimeOffset now, double seconds)
    {
        using var game = new SteppedGame(request, folder, new SteppedTime(now));
        var letters = new Letters();
        OutsideServices.Current.Analytics.Add(letters);
        game.Player = new AutomaticPlayer(request.Without, takesLetters: true, visit: seconds);
        for (var time = 0.0; time < seconds; time += FrameSeconds)
        {
            // With a ticket to skip adverts the player would not read the advert, so such tickets are switched off.
            if (GameStart.IsPlayable && AdSkipHandler.Instance.StateValue) AdSkipHandler.Instance.Toggle();
            game.Step(FrameSeconds);
        }
        return letters;
    }

    public override string ToString() => string.Join(", ", _read.Select(static read => $"{read.Key} {read.Value}"));
}
