using Farmstead.Effects;

namespace Farmstead.Levels;

/// <summary>A signpost that swings when it is tapped, and says a few words.</summary>
public sealed class Signpost : Component, IClickComponent
{
    private static readonly int Swing = Animator.IdOf("Swing");

    [Authored(Own = true)] private Animator _animator = null!;

    [Authored] private SpokenWords _words = new();

    /// <summary>The point where the signpost's words begin to rise.</summary>
    [Authored] private Transform _wordsPoint = null!;

    [Authored] private GameImpactInfo _clickImpact = new();

    public void ProcessInputClick()
    {
        _animator.SetTrigger(Swing);
        _clickImpact.Impact();
        _words.Say(_wordsPoint.Position);
    }
}
