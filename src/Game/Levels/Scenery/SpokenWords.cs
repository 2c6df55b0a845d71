using Farmstead.Life;
using Farmstead.Rewards;
using Farmstead.Ui;

namespace Farmstead.Levels;

/// <summary>
/// Lines that somebody or something in the level says: the next one each time. Whoever speaks next ends them, so that no words
/// cover others.
/// </summary>
[Authored]
public sealed class SpokenWords
{
    private static readonly PerHost<Said> Last = new();

    /// <summary>Shows the words that somebody says.</summary>
    [Authored] private AnimatedNumberInfoUiElement _label = null!;

    [Authored(Text = true, Optional = true)] private List<string> _lines = [];

    private int _next;

    public void Say(Vector3 place)
    {
        if (_lines.Count == 0) return;
        if (Last.Value.Words is { } before && before.Exists() && before.Object.ActiveInHierarchy) before.Dispose();
        var words = LocalUtils.PlayLocalAnimatedNumber(_label, place, GameContainer.Instance.DefaultUiSpawnObjectsRoot);
        words.SetResultText(_lines[_next++ % _lines.Count]);
        Last.Value.Words = words;
    }

    private sealed class Said
    {
        /// <summary>The last words that were said; they may have gone already.</summary>
        public AnimatedNumberInfoUiElement? Words { get; set; }
    }
}
