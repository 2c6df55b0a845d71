using System.Diagnostics.CodeAnalysis;
using Farmstead.Core;
using Farmstead.States;
using Farmstead.Ui;

namespace Farmstead.Skins;

/// <summary>
/// Shows a piece of clothing, and follows what becomes of it. What is shown of the piece is up to the extensions.
/// </summary>
public sealed class SkinView : Component, IFollower
{
    /// <summary>What is seen while the player does not have the piece, while they have it, and while it is worn.</summary>
    [Authored] private SwitcherValueContainer<SkinState> _stateSwitcher = new();

    [Authored] private List<SkinViewExt> _exts = [];

    /// <summary>Further extensions, which a variant of a template adds.</summary>
    [Authored] private List<SkinViewExt> _override1Exts = [];

    [Authored] private List<SkinViewExt> _override2Exts = [];
    [Authored] private List<SkinViewExt> _override3Exts = [];

    /// <summary>Shows and hides the widgets of a view that was made for its place; in others, the window does that.</summary>
    [Authored] private ScreenComponentCaller _caller = new();

    private Vector2? _usualSize;
    private ExtController<SkinViewExt>? _currentExts;

    /// <summary>Raised when something else is shown.</summary>
    public event Action? OnRefreshEvent;

    /// <summary>The piece that is shown; none in an empty place.</summary>
    public SkinRewardEntity? Entity { get; private set; }

    public ICanvasVisual VisualRoot { get; private set; } = null!;

    public SkinState CurrentState => Entity?.CurrentSkinState.Value ?? SkinState.Locked;

    /// <summary>Whether any extension wants a news mark.</summary>
    public bool CanNotify => Exts.Exts.Any(static ext => ext.CanNotify);

    public ExtController<SkinViewExt> Exts => _currentExts ?? CreateExts();

    /// <param name="uiInfo">How the place wants the piece to look; none for a view that stands there anyway.</param>
    public void Initialize(SkinRewardEntity? entity, ICanvasVisual visualRoot, SkinUiInfo? uiInfo = null)
    {
        VisualRoot = visualRoot;
        if (uiInfo is not null)
        {
            _caller.Root ??= Object;
            _caller.Show(visualRoot);
        }
        SetEntity(entity);
        if (uiInfo is not null) ApplyUiInfo(uiInfo);
        Exts.Initialize();
        RefreshButtonSilent();
    }

    public void SetEntity(SkinRewardEntity? entity)
    {
        ClearEntity();
        Entity = entity;
        if (entity is null) return;
        entity.OnEntityRefreshed += RefreshButton;
        this.AtEnd(() => entity.OnEntityRefreshed -= RefreshButton);
        foreach (var ext in Exts.Exts) ext.SetNewEntity(entity);
        RefreshButtonSilent();
    }

    public void Dispose()
    {
        ClearEntity();
        _currentExts?.Dispose();
        if (_caller.IsInitialized) _caller.Hide();
    }

    /// <summary>Shows the present state without telling the listeners.</summary>
    public void RefreshButtonSilent()
    {
        if (Entity is not null) _stateSwitcher.ApplyState(CurrentState);
        foreach (var ext in Exts.Exts) ext.Refresh();
    }

    public void RefreshButton()
    {
        RefreshButtonSilent();
        OnRefreshEvent?.Invoke();
    }

    public bool TryGetExt<T>([NotNullWhen(true)] out T? ext) where T : SkinViewExt => Exts.TryGetExt(out ext);

    private ExtController<SkinViewExt> CreateExts()
    {
        _currentExts = ExtController.Of<SkinViewExt, SkinView>(this);
        _currentExts.AddExts(_exts);
        _currentExts.AddExts(_override1Exts);
        _currentExts.AddExts(_override2Exts);
        _currentExts.AddExts(_override3Exts);
        _currentExts.Create();
        return _currentExts;
    }

    private void ApplyUiInfo(SkinUiInfo uiInfo)
    {
        // Places share cells: a size that one of them asks for must not stay for the next.
        if (uiInfo.Size is not null) _usualSize ??= Rectangle.Size;
        if ((uiInfo.Size ?? _usualSize) is { } size) Rectangle.SetSize(size);
        foreach (var ext in Exts.Exts) ext.SetNewUiInfo(uiInfo);
    }

    private void ClearEntity()
    {
        if (Entity is not { } old) return;
        this.StopFollowing();
        foreach (var ext in Exts.Exts) ext.ClearOldEntity(old);
        Entity = null;
    }
}

/// <summary>Shows one side of the piece.</summary>
public abstract class SkinViewExt : OwnedPart<SkinView>
{
    public SkinView SkinElement => Owner;

    /// <summary>Whether this part of the clothes' view wants a news mark.</summary>
    public virtual bool CanNotify => false;

    /// <summary>Ends when the view shows another piece.</summary>
    protected FollowPhase Bound { get; } = new();

    public virtual void SetNewUiInfo(SkinUiInfo uiInfo) { }

    public virtual void SetNewEntity(SkinRewardEntity entity) { }

    public virtual void ClearOldEntity(SkinRewardEntity entity) => Bound.StopFollowing();

    /// <summary>Called when something about the piece has changed.</summary>
    public virtual void Refresh() { }
}
