using Farmstead.Core;

namespace Farmstead.Ui;

/// <summary>Shows a film that explains something, for as long as its owner wants.</summary>
public sealed class UiVideoPlayer : Component
{
    [Authored(Own = true)] private Image _image = null!;
    [Authored] private PictureClip? _clip;

    /// <summary>The part of the screen that is on while there is a film to see.</summary>
    [Authored] private SwitchableUiElementBase? _isLoadedSwitcher;

    /// <summary>Extensions of the part of a screen that plays short films.</summary>
    [Authored] private List<UiVideoPlayerExt> _exts = [];

    private float _time;
    private bool _isInitialized;

    public E? GetExt<E>() where E : class => _exts.GetTElement<E>();

    public void Initialize()
    {
        if (_isInitialized) return;
        _isInitialized = true;
        SetClip(_clip);
        foreach (var ext in _exts) ext.Initialize(this);
    }

    public void Dispose()
    {
        if (!_isInitialized) return;
        _isInitialized = false;
        foreach (var ext in _exts) ext.Dispose();
        _image.Sprite = null;
    }

    /// <summary>Plays a film from its beginning; none shows nothing.</summary>
    public void SetClip(PictureClip? clip)
    {
        _clip = clip;
        _time = 0;
        _image.Sprite = clip?.Pictures.FirstOrDefault();
        _isLoadedSwitcher?.SwitchActivity(_image.Sprite is not null);
    }

    protected override void OnUpdate()
    {
        if (!_isInitialized || _clip is not { Pictures.Count: > 1 } clip) return;
        _time += Clock.UnscaledDelta;
        _image.Sprite = clip.Pictures[(int)(_time * clip.PicturesPerSecond) % clip.Pictures.Count];
    }
}

/// <summary>An extension of the part of a screen that plays short films.</summary>
public abstract class UiVideoPlayerExt : ControllerBase<UiVideoPlayer>
{
    public UiVideoPlayer Player => Main;
}

/// <summary>Shows whatever film a link leads to, as soon as it is there.</summary>
public sealed class LoadAssetUiVideoPlayerExt : UiVideoPlayerExt
{
    /// <summary>Whether a short film leaves the memory as soon as it is not shown any more.</summary>
    [Authored] private bool _isUnload;

    /// <summary>The film to show, set by whoever has one.</summary>
    public ChangeableValueObject<AssetLinkBase> AssetLink { get; } = new();

    protected override void InitializeImpl()
    {
        AssetLink.OnOldValueRemovedEvent += OnLinkRemoved;
        this.Follow(AssetLink, OnLinkSet);
    }

    protected override void DisposeImpl()
    {
        AssetLink.Value = null;
        AssetLink.OnOldValueRemovedEvent -= OnLinkRemoved;
    }

    private void OnLinkSet(AssetLinkBase? link) => link?.LoadAsync(ShowLoaded);

    private void ShowLoaded() => Player.SetClip(AssetLink.Value?.GetLoadedAssetAs<PictureClip>());

    private void OnLinkRemoved(AssetLinkBase? link)
    {
        Player.SetClip(null);
        link?.CancelLoadAsync(ShowLoaded);
        if (_isUnload) link?.Unload();
    }
}
