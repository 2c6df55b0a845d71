using Farmstead.Effects;
using Farmstead.Life;
using Farmstead.Rewards;
using Farmstead.Ui;

namespace Farmstead.Levels;

/// <summary>Swings when it is tapped, and says a few words.</summary>
public sealed class Signpost : Component, IClickComponent
{
    private static readonly int Swing = Animator.IdOf("Swing");

    [Authored(Own = true)] private Animator _animator = null!;

    /// <summary>Rises above it with the words.</summary>
    [Authored] private AnimatedNumberInfoUiElement _label = null!;

    /// <summary>Where the words begin to rise.</summary>
    [Authored] private Transform _labelPoint = null!;

    [Authored] private GameImpactInfo _clickImpact = new();

    /// <summary>What it says, one after the other.</summary>
    [Authored(Text = true)] private List<string> _words = [];

    private int _next;

    public void ProcessInputClick()
    {
        _animator.SetTrigger(Swing);
        _clickImpact.Impact();
        if (_words.Count == 0) return;
        LocalUtils.PlayLocalAnimatedNumber(_label, _labelPoint.Position, GameContainer.Instance.DefaultUiSpawnObjectsRoot)
            .SetResultText(_words[_next++ % _words.Count]);
    }
}
