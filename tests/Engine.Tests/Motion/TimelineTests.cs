/*
 * Checks when a playing timeline tells its markers to the receivers on its object, from several
 * starting times. The test builds a stage with a child page that the clip moves, plays it and
 * steps the game five frames, tagging each name heard with its frame. The same run must also move
 * the page to its end and stop the player.
 */
namespace Farmstead.Engine.Tests.Motion;

[Collection(RunningGame.Name)]
public sealed class TimelineTests : IDisposable
{
    private readonly TestHost _game = new();

    public void Dispose() => _game.Dispose();

    /// <summary>Where a timeline starts, and what is told in which frame of 0.1 s.</summary>
    [Theory]
    [InlineData(0, "early 1 middle 3 end 4")]
    [InlineData(0.2f, "middle 1 end 2")]
    [InlineData(0.35f, "middle 1 end 1")]
    [InlineData(5, "middle 1 end 1")]
    public void MarksAreToldAtTheirTimeAndSomeAlsoLate(float start, string expected)
    {
        var stage = new SceneObject("stage");
        var page = new SceneObject("page", stage);
        var told = new List<string>();
        // Stands before the receiver, so its exception would cut the receiver off if it were let
        // through. It throws at each mark told, yet a single error is expected.
        stage.Add<Broken>();
        stage.Add<Receiver>().Told = told;
        var clip = new AnimationClip().With("tracks", new Dictionary<string, List<float[]>> { ["page.at"] = [[0, 0, 0], [0.4f, 8, 0]] });
        clip.OnLoaded();
        // From 0.2 the first frame reaches 0.3 and tells "middle", the second reaches 0.4 and
        // tells "end". "early" lies behind the start and is not told late, so it stays out.
        var film = stage.Add<TimelinePlayer>()
            .With("clip", clip)
            .With("markers", new List<TimelineMarker> { Mark("early", 0, late: false), Mark("middle", 0.3f, late: true), Mark("end", null, late: true) });
        film.Time = start;
        film.Play();
        for (var frame = 1; frame <= 5; frame++)
        {
            var count = told.Count;
            _game.Step();
            for (var i = count; i < told.Count; i++) told[i] += $" {frame}";
        }
        Assert.Equal(expected, string.Join(' ', told));
        Assert.False(film.IsPlaying);
        Assert.Equal(8, page.Transform.Position.X);
        Assert.Single(_game.TakeErrors());
    }

    /// <summary>
    /// Without a time the marker is told at the clip's end, here 0.4.
    /// </summary>
    private static Marker Mark(string name, float? time, bool late)
    {
        var marker = new Marker { Name = name, Late = late };
        if (time is { } seconds) marker.With("time", seconds);
        return marker;
    }

    private sealed class Marker : TimelineMarker
    {
        public string Name { get; init; } = "";

        public bool Late { get; init; }

        public override bool IsToldLate => Late;
    }

    /// <summary>Keeps no other from hearing of a mark.</summary>
    private sealed class Broken : Component, ITimelineReceiver
    {
        public void OnNotify(TimelineMarker marker) => throw new InvalidOperationException("no light");
    }

    private sealed class Receiver : Component, ITimelineReceiver
    {
        public List<string> Told { get; set; } = [];

        public void OnNotify(TimelineMarker marker) => Told.Add(((Marker)marker).Name);
    }
}
