using Farmstead.Core;
using Farmstead.Levels;

namespace Farmstead.Cafe;

/// <summary>
/// Shows a bubble as soon as whoever speaks has come out from behind a tent or a house: there it would hang alone. It takes
/// taps all the same.
/// </summary>
public sealed class SeenWithSpeaker : Component
{
    private const float FadeSeconds = 0.2f;

    [Authored(Own = true)] private CanvasGroup _group = null!;

    private readonly List<Area> _covers = [];
    private Character? _speaker;

    private bool IsSpeakerHidden
    {
        get
        {
            if (_speaker is null) return false;
            var feet = _speaker.Transform.Position.ToVector2();
            foreach (var cover in _covers)
                if (cover.Contains(feet)) return true;
            return false;
        }
    }

    protected override void OnEnabled()
    {
        _covers.Clear();
        _speaker = Object.GetAbove<Character>();
        if (_speaker?.Level is { } level)
            foreach (var place in (string[])["scenery", "beside"])
                _covers.AddRange(LevelGround.FindCovers(level.Object.Find(place)));
        _group.Alpha = IsSpeakerHidden ? 0 : 1;
    }

    protected override void OnLateUpdate()
    {
        if (_group.Alpha >= 1 || (_group.Alpha <= 0 && IsSpeakerHidden)) return;
        _group.Alpha = Math.Min(_group.Alpha + Clock.Delta / FadeSeconds, 1);
    }
}
