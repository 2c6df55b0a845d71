/*
 * Plays a separate game for 75 minutes of its time in a temporary folder, with an instance added
 * to the analytics that counts the video_ads_watch events sent meanwhile.
 */
using Farmstead.Outside;

namespace Farmstead.Desktop;

/// <summary>Counts the letters that a newcomer reads who takes every one of them, in a game of its own.</summary>
internal sealed class Letters : IAnalyticsImplementation
{
    private const double FrameSeconds = 1 / 20.0;

    private const double Beginning = 75 * 60;

    private int _read;

    private Letters() { }

    public AnalyticsType Type => AnalyticsType.All;

    public static int Count(Request request)
    {
        var folder = Directory.CreateTempSubdirectory("farmstead-letters-").FullName;
        try
        {
            // Disposed on leaving the try block, so before the finally block deletes its folder.
            using var game = new SteppedGame(request, folder, new SteppedTime(Pace.FirstMorning));
            var letters = new Letters();
            OutsideServices.Current.Analytics.Add(letters);
            game.Player = new AutomaticPlayer(request.Without, takesLetters: true);
            // 4500 seconds at 20 frames each make about 90,000 steps.
            for (var time = 0.0; time < Beginning; time += FrameSeconds) game.Step(FrameSeconds);
            return letters._read;
        }
        finally
        {
            Directory.Delete(folder, recursive: true);
        }
    }

    public void SendEvent(string eventName, IReadOnlyDictionary<string, object> parameters)
    {
        if (eventName == "video_ads_watch") _read++;
    }

    /// <summary>
    /// Nothing is left to send, as SendEvent counts at once.
    /// </summary>
    public void ForceSendAll() { }
}
