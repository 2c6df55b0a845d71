using Farmstead.Audio;
using Farmstead.Core;
using Farmstead.Levels;

namespace Farmstead.Cafe;

/// <summary>
/// Lets a figure be heard at its work, when its animator enters and leaves the state to which this sound belongs.
/// </summary>
public sealed class WorkSoundState : AnimatorStateBehaviour
{
    [Authored] private AudioSystemUnit? _enter;
    [Authored] private AudioSystemUnit? _exit;

    /// <summary>The sound answers the player, who expects to hear it whatever else was heard just now.</summary>
    [Authored] private bool _isAnswer;

    public override void OnStateEnter(Animator animator, AnimatorStateInfo state) => Play(_enter, animator);

    public override void OnStateExit(Animator animator, AnimatorStateInfo state) => Play(_exit, animator);

    private void Play(AudioSystemUnit? unit, Animator animator)
    {
        if (!WorkSounds.Instance.Hear(unit, animator.Transform.Position) && _isAnswer) AudioUtils.Play(unit);
    }
}

/// <summary>Lets an animal call when its animator enters the state to which the call belongs.</summary>
public sealed class AnimalVoiceState : AnimatorStateBehaviour
{
    [Authored] private AnimalVoices? _voices;

    /// <summary>The animal's call answers the player, who expects to hear it at once.</summary>
    [Authored] private bool _isAnswer;

    public override void OnStateEnter(Animator animator, AnimatorStateInfo state)
    {
        var voice = _voices?.Of(animator.Get<Skeleton>()?.Rig);
        if (_isAnswer) AudioUtils.Play(voice);
        // The animals of the loading screen are silent: the player's settings are not loaded yet.
        else if (WorkSounds.IsCreated) WorkSounds.Instance.Hear(voice, animator.Transform.Position);
    }
}

/// <summary>How each kind of animal calls.</summary>
public sealed class AnimalVoices : ConfigAsset
{
    [Authored] private List<AnimalVoice> _units = [];

    public AudioSystemUnit? Of(Rig? rig) =>
        _units.Find(voice => voice.Animal.ResourcePath == rig?.AssetPath)?.Call.GetLoadedAssetAs<AudioSystemUnit>();
}

/// <summary>The call of one kind of animal. Most are never heard in a place, so that they are only read when they are.</summary>
public sealed class AnimalVoice
{
    [Authored(Needed = true), ResourceLink(typeof(Rig))] public ResourceAssetLink Animal { get; private set; } = new();

    [Authored(Needed = true), ResourceLink(typeof(AudioSystemUnit))] public ResourceAssetLink Call { get; private set; } = new();
}

/// <summary>Lets a figure be heard at certain moments of its animations: a bite, a horn.</summary>
public sealed class MomentSounds : AnimationEventHandler
{
    /// <summary>The sounds of an animation, by the names of its moments.</summary>
    [Authored] private Dictionary<string, AudioSystemUnit> _units = [];

    protected override void EventHandled(string eventKey)
    {
        if (WorkSounds.IsCreated) WorkSounds.Instance.Hear(_units.GetValueOrDefault(eventKey), Transform.Position);
    }
}
