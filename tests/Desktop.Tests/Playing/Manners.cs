using Farmstead.Cafe;
using Farmstead.Levels;

namespace Farmstead.Desktop.Tests.Playing;

/// <summary>Sees whose feet do not fit its way, who walks through a stall or the counter, and who stands in somebody else.</summary>
internal sealed class Manners(HashSet<string> complaints)
{
    /// <summary>How far stalls and the counter reach back, in units of the level.</summary>
    private const float Depth = 0.6f;

    /// <summary>What pictures of stalls and counters have at each end besides: shadow, and the edge of the awning.</summary>
    private const float Margin = 0.3f;

    private const float Room = 0.5f;

    /// <summary>Nobody makes so large a step: whoever has left came in again at once.</summary>
    private const float Entrance = 0.5f;

    /// <summary>Whoever stands moves less than this in a frame, by rounding.</summary>
    private const float Still = 0.001f;

    /// <summary>Seconds in which somebody may step aside.</summary>
    private const double Patience = 1;

    private readonly Dictionary<(Character, Character), double> _tooClose = [];
    private readonly List<Area> _things = [];
    private Dictionary<Character, Step> _steps = [];
    private Dictionary<Character, Step> _lastSteps = [];

    public void Look(Level level, IReadOnlyList<Character> figures, double time)
    {
        FindThings(level);
        (_steps, _lastSteps) = (_lastSteps, _steps);
        _steps.Clear();
        foreach (var figure in figures)
        {
            var place = figure.Transform.Position;
            var step = _steps[figure] = new Step(new Vector2(place.X, place.Y), figure.Get<Animator>()!.CurrentState is { Name: "walk" or "carry" }, figure.MovingController.IsLeaping);
            if (_lastSteps.TryGetValue(figure, out var last) && Vector2.Distance(last.Place, step.Place) < Entrance) _steps[figure] = step with { Slides = LookAtStep(figure.Name, last, step) };
        }
        for (var i = 0; i < figures.Count; i++)
            for (var j = 0; j < i; j++) LookAtPair(figures[i], figures[j], time);
    }

    /// <summary>Whoever sets out or arrives may change its animation within the frame, or in the next one when it cheers.</summary>
    /// <returns>Whether the figure moves without walking.</returns>
    private bool LookAtStep(string name, Step last, Step step)
    {
        if (step.Leaps || last.Leaps) return false;
        var slides = Vector2.Distance(step.Place, last.Place) > Still && !step.Walks && !last.Walks;
        if (slides && last.Slides) complaints.Add($"{name} slides at {step.Place}");
        if (step.Place == last.Place && step.Walks && last.Walks) complaints.Add($"{name} walks on the spot at {step.Place}");
        if (_things.Exists(thing => thing.Contains(step.Place))) complaints.Add($"{name} is in the middle of a stall at {step.Place}");
        return slides;
    }

    private void LookAtPair(Character one, Character other, double time)
    {
        var (a, b) = (_steps[one], _steps[other]);
        if (a.Walks || b.Walks || Vector2.Distance(a.Place, b.Place) >= Room) _tooClose.Remove((one, other));
        else if (!_tooClose.TryAdd((one, other), time) && time - _tooClose[(one, other)] > Patience) complaints.Add($"{one.Name} stands in {other.Name} at {a.Place}");
    }

    private void FindThings(Level level)
    {
        _things.Clear();
        foreach (var station in level.StationsController.Stations) AddThing(station.TapArea.Stall, station.Transform.Position);
        foreach (var picture in level.Object.GetBelow<Picture>())
            if (picture.Object.Name == "counter") AddThing(picture.WorldBounds, picture.Transform.Position);
    }

    private void AddThing(Area picture, Vector3 foot)
    {
        var half = Math.Min(foot.X - picture.Min.X, picture.Max.X - foot.X) - Margin;
        _things.Add(new Area(new Vector2(foot.X - half, foot.Y), new Vector2(2 * half, Depth)));
    }

    /// <param name="Leaps">Whether the step is a leap out of a parcel, over whatever lies between.</param>
    private readonly record struct Step(Vector2 Place, bool Walks, bool Leaps, bool Slides = false);
}
