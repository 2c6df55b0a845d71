using Farmstead.Life;
using Farmstead.Rewards;
using Farmstead.Ui;

namespace Farmstead.Levels;

/// <summary>Lines that somebody or something in the level says: the next one each time.</summary>
[Authored]
public sealed class SpokenWords
{
    /// <summary>Shows the words.</summary>
    [Authored] private AnimatedNumberInfoUiElement _label = null!;

    [Authored(Text = true, Optional = true)] private List<string> _lines = [];

    private int _next;

    public void Say(Vector3 place)
    {
        if (_lines.Count == 0) return;
        LocalUtils.PlayLocalAnimatedNumber(_label, place, GameContainer.Instance.DefaultUiSpawnObjectsRoot)
            .SetResultText(_lines[_next++ % _lines.Count]);
    }
}
