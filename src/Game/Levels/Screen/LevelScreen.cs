using System.Diagnostics.CodeAnalysis;
using Farmstead.Competitions;
using Farmstead.Economy;
using Farmstead.Start;
using Farmstead.Ui;

namespace Farmstead.Levels;

/// <summary>The screen over a running level: dragging it moves the view, and the features' buttons lie around the edge.</summary>
public sealed partial class LevelScreen : ScreenBase, ILevelScreen
{
    /// <summary>Moves the level's view.</summary>
    [Authored] private CustomScrollRect _scrollRect = null!;

    /// <summary>Marks what shall be seen; anchored to the middle of the screen.</summary>
    [Authored] private Rectangle _scrollFocusPoint = null!;

    /// <summary>The view gets to a place in 1 / speed seconds.</summary>
    [Authored] private float _scrollFocusSpeed = 2;

    /// <summary>Hears every touch of the screen.</summary>
    [Authored] private ButtonListener? _anyUiListener;

    /// <summary>Opens the upgrades.</summary>
    [Authored] private BoosterButton? _boosterButton;

    /// <summary>What features add to the screen.</summary>
    [Authored] private List<LevelScreenExt> _exts = [];

    private LevelScreenShowInfo? _showInfo;

    /// <summary>The pointer goes down anywhere on the screen.</summary>
    public event Action? OnAnyUiDownEvent;

    public CustomScrollRect ScrollRect => _scrollRect;

    public BoosterButton? BoosterButton => _boosterButton;

    public override void Create()
    {
        base.Create();
        foreach (var ext in _exts) ext.Create(this);
    }

    public T? GetExt<T>() where T : class => _exts.OfType<T>().FirstOrDefault();

    public bool TryGetExt<T>([NotNullWhen(true)] out T? ext) where T : class => (ext = GetExt<T>()) is not null;

    protected override void ShowImpl()
    {
        base.ShowImpl();
        if (ShowData is LevelScreenShowInfo info)
        {
            _showInfo = info;
            _scrollRect.OnBeginDragEvent += StopFocus;
            if (_anyUiListener is not null) _anyUiListener.EventPointerDown += OnAnyUiDown;
        }
        foreach (var ext in _exts) ext.Initialize();
    }

    protected override void HideImpl()
    {
        base.HideImpl();
        foreach (var ext in _exts) ext.Dispose();
        StopFocus();
        if (_showInfo is not { } info) return;
        _scrollRect.OnBeginDragEvent -= StopFocus;
        if (_anyUiListener is not null) _anyUiListener.EventPointerDown -= OnAnyUiDown;
        info.Level.LevelPopupController.CloseCurrent(null, false);
        TaskInfoPopup.FallSilent();
        _showInfo = null;
    }

    private void OnAnyUiDown(PointerRecord pointer) => OnAnyUiDownEvent?.Invoke();
}
