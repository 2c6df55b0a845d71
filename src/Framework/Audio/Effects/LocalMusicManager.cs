using Farmstead.Configs;
using Farmstead.Core;
using Farmstead.Services;

namespace Farmstead.Audio;

/// <summary>A change of the game's whole sound that lasts as long as all its conditions hold.</summary>
[Authored]
public sealed class AudioEffectInfo : ISelfChecking
{
    public FeedbackSnapshotInfo Feedbacks { get; set; } = new();

    public List<CommonConditionBase> Conditions { get; set; } = [];

    public IEnumerable<string> FindMistakes()
    {
        if (Feedbacks.AudioEffect is not null && Conditions.Count == 0)
            yield return "Without a condition this effect would never end.";
    }
}

/// <summary>How the game sounds behind popups and away from the level.</summary>
public sealed class LocalFeedbackConfig : ConfigAsset
{
    [Authored] public AudioEffectInfo PopupFeedbackEffect { get; private set; } = new();

    /// <summary>How the music of the place sounds behind popups.</summary>
    [Authored] public AudioEffectInfo PopupMusicFeedbackEffect { get; private set; } = new();

    [Authored] public AudioEffectInfo OutsideGameFeedbackEffect { get; private set; } = new();
}

/// <summary>Applies and resets a change of the game's sound whenever the answer of its conditions changes.</summary>
public sealed class AudioEffectContainer : IFollower
{
    private readonly AudioEffectInfo _info;

    public AudioEffectContainer(AudioEffectInfo info)
    {
        _info = info;
        IsActive.OnValueChangedEvent += OnActiveChanged;
        this.Follow(info.Conditions, Refresh);
    }

    public ChangeableValue<bool> IsActive { get; } = new();

    public void Dispose() => this.StopFollowing();

    private void Refresh() => IsActive.Value = CommonConditionsUtils.IsConditionsSuccess(_info.Conditions);

    private void OnActiveChanged(bool isActive)
    {
        if (isActive) _info.Feedbacks.Apply();
        else _info.Feedbacks.Reset();
    }
}

/// <summary>Changes the game's sound by what the player looks at.</summary>
public sealed class LocalMusicManager : Singleton<LocalMusicManager>
{
    private AudioEffectContainer? _popupContainer;
    private AudioEffectContainer? _popupMusicContainer;
    private AudioEffectContainer? _outsideGameContainer;

    public override void Initialize()
    {
        if (GameConfigsProvider.Instance.GetConfig<LocalFeedbackConfig>() is not { } config) return;
        _popupContainer = new AudioEffectContainer(config.PopupFeedbackEffect);
        _popupMusicContainer = new AudioEffectContainer(config.PopupMusicFeedbackEffect);
        _outsideGameContainer = new AudioEffectContainer(config.OutsideGameFeedbackEffect);
    }

    protected override void DestroyImpl()
    {
        _popupContainer?.Dispose();
        _popupMusicContainer?.Dispose();
        _outsideGameContainer?.Dispose();
    }
}
