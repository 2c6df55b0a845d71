/*
 * Passes the screen's creation, show and hide on to the extensions in `_exts`, which other code
 * finds by type. `ShowImpl` keeps the show data so that `HideImpl` can still reach the popups of
 * the level that was shown.
 */
using System.Diagnostics.CodeAnalysis;
using Farmstead.App;
using Farmstead.Economy;
using Farmstead.Offers;
using Farmstead.Rewards;
using Farmstead.Ui;

namespace Farmstead.Levels;

/// <summary>What the widgets over a level need of it.</summary>
public sealed class LevelScreenShowInfo : ScreenShowInfo
{
    public Level Level { get; set; } = null!;

    public ChestsHandler ChestsHandler { get; set; } = null!;

    public BonusManager BonusManager { get; set; } = null!;

    public ShopManager ShopManager { get; set; } = null!;

    public LocalSkinsHandler LocalSkinsHandler { get; set; } = null!;
}

/// <summary>The screen over a running level.</summary>
public sealed partial class LevelScreen : ScreenBase, ILevelScreen
{
    /// <summary>Moves the level's view.</summary>
    [Authored] private CustomScrollRect _scrollRect = null!;

    /// <summary>What features add to the screen.</summary>
    [Authored] private List<LevelScreenExt> _exts = [];

    private LevelScreenShowInfo? _showInfo;

    public CustomScrollRect ScrollRect => _scrollRect;

    /// <summary>The pointer goes down anywhere on the screen.</summary>
    public event Action? OnAnyUiDownEvent;

    public override void Create()
    {
        base.Create();
        foreach (var ext in _exts) ext.Create(this);
    }

    /// <summary>
    /// Takes the first match in the order of `_exts`, or null. `T` may be an interface, as it need
    /// not derive from `LevelScreenExt`.
    /// </summary>
    public T? GetExt<T>() where T : class => _exts.OfType<T>().FirstOrDefault();

    public bool TryGetExt<T>([NotNullWhen(true)] out T? ext) where T : class => (ext = GetExt<T>()) is not null;

    protected override void ShowImpl()
    {
        base.ShowImpl();
        // Set before the extensions initialize. Data of another type gives null, and `HideImpl`
        // then closes no popup.
        _showInfo = ShowData as LevelScreenShowInfo;
        foreach (var ext in _exts) ext.Initialize();
    }

    protected override void HideImpl()
    {
        base.HideImpl();
        foreach (var ext in _exts) ext.Dispose();
        _showInfo?.Level.LevelPopupController.CloseCurrent(null, false);
        // Dropped last, since closing the popup needs it; afterwards the hidden screen no longer
        // holds on to the level.
        _showInfo = null;
    }

    private void OnAnyUiDown(PointerRecord pointer) => OnAnyUiDownEvent?.Invoke();
}
