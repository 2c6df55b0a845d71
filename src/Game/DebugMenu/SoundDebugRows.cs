using Farmstead.Audio;

namespace Farmstead.DebugMenu;

/// <summary>A debug menu row that lets the music sound as if it came from elsewhere, to try out effects.</summary>
public sealed class SoundDebugRows : DebugRows
{
    private const string Nothing = "Nothing";

    /// <summary>The effects that can be tried out.</summary>
    [Authored] private List<AudioEffectsConfig> _effects = [];

    private AudioEffectsConfig? _heard;

    public override IEnumerable<ElementBase> Create()
    {
        _heard = null;
        yield return new EnumElement("Hear the music through", Hear, [Nothing, .. _effects.Select(static effect => effect.Name)]);
    }

    private void Hear(string name)
    {
        AudioUtils.Reset(_heard, isForce: true);
        _heard = _effects.Find(effect => effect.Name == name);
        AudioUtils.Apply(_heard, isForce: true);
    }
}
