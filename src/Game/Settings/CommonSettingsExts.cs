using Farmstead.Audio;
using Farmstead.Core;
using Farmstead.Money;
using Farmstead.Outside;
using Farmstead.States;

namespace Farmstead.Settings;

/// <summary>
/// What a setting does when the player changes it. Its widgets use those of the interfaces below that this class has.
/// </summary>
public abstract class CommonSettingsExtBase
{
    /// <summary>Whether the device or the player has what the setting is about; else the setting is not listed.</summary>
    public virtual bool IsAvailable => true;
}

/// <summary>A setting that does something when it is clicked.</summary>
public interface IClickableCommonSettingsExt
{
    void Action();
}

/// <summary>A setting with an amount from 0 to 1.</summary>
public interface ISliderCommonSettingsExt
{
    ChangeableValue<float> SliderValue { get; }
}

/// <summary>A setting with a state, such as on and off.</summary>
public interface IStateCommonSettingsExt<T>
{
    IStateController<T> StateController { get; }
}

/// <summary>A setting that does nothing by itself: everything is up to the widgets in its row.</summary>
public sealed class DummySettingsExt : CommonSettingsExtBase;

/// <summary>Switches the sounds of a group and sets their volume.</summary>
public sealed class AudioCommonSettingsExt
    : CommonSettingsExtBase, IClickableCommonSettingsExt, ISliderCommonSettingsExt, IStateCommonSettingsExt<bool>, ICheckedAmongAll
{
    [Authored] private MixerGroup _audioGroup = null!;

    public IStateController<bool> StateController => Channel;

    public ChangeableValue<float> SliderValue => Channel.Volume;

    private AudioEntity Channel => AudioSystemManager.Instance.GetEntity(_audioGroup)
        ?? throw new InvalidOperationException(
            $"The player cannot set the volume of {_audioGroup?.Name ?? "no group"}: it has no channel.");

    public void Action() => Channel.SwitchAudioAvailability();

    public IEnumerable<string> FindMistakes(IReadOnlyList<ConfigAsset> all)
    {
        if (!all.OfType<AudioManagerConfig>().Any(sound => sound.EntitiesSetup.Exists(channel => channel.MixerGroup == _audioGroup)))
            yield return $"The player cannot set the volume of {_audioGroup.Name}: it has no channel in \"entitiesSetup\".";
    }
}

/// <summary>Lets the device vibrate or not.</summary>
public sealed class TapticCommonSettingsExt : CommonSettingsExtBase, IClickableCommonSettingsExt, IStateCommonSettingsExt<bool>
{
    public override bool IsAvailable => OutsideServices.Current.Haptics.IsPresent;

    public IStateController<bool> StateController => TapticManager.Instance;

    public void Action() => TapticManager.Instance.Toggle();
}

/// <summary>Lets tickets take the place of adverts, or saves them up.</summary>
public sealed class TicketsCommonSettingsExt : CommonSettingsExtBase, IClickableCommonSettingsExt, IStateCommonSettingsExt<bool>
{
    public override bool IsAvailable => NewMoneyTeller.Instance.IsMet(AdSkipHandler.Instance.CurrencyData.DefaultReward);

    public IStateController<bool> StateController => AdSkipHandler.Instance;

    public void Action() => AdSkipHandler.Instance.Toggle();
}

/// <summary>Lets the game fill the player's screen.</summary>
public sealed class FullScreenCommonSettingsExt
    : CommonSettingsExtBase, IClickableCommonSettingsExt, IStateCommonSettingsExt<bool>, IStateController<bool>
{
    public event Action<bool>? OnStateChangedEvent
    {
        add => Application.FullScreenChanged += value;
        remove => Application.FullScreenChanged -= value;
    }

    public override bool IsAvailable => Application.AskForFullScreen is not null;

    public IStateController<bool> StateController => this;

    public bool StateValue => Application.IsFullScreen;

    public void Action() => Application.AskForFullScreen?.Invoke(!StateValue);
}
