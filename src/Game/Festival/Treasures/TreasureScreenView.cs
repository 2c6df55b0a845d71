/*
 * Carries the panel of a treasure hunt from its showing to its end. Initialize stores the hunt,
 * builds the extensions on the first call and shows the panel at once. Hide waits a moment, plays
 * the hiding animation and then raises OnViewHidden, but leaves the disposal to others. Dispose
 * stops a wait that is still running and releases the rest. The extensions reach the hunt through
 * the view, so Controller is set before they start and cleared after they end.
 */
using Farmstead.Core;
using Farmstead.Services;
using Farmstead.Ui;

namespace Farmstead.Festival;

/// <summary>The panel of one hunt. What it shows of it is up to its extensions.</summary>
public sealed class TreasureScreenView : Component
{
    /// <summary>Seconds for which it stays when all treasures were found.</summary>
    [Authored] private float _successHideDelay = 1;

    /// <summary>Seconds for which it stays when time has run out.</summary>
    [Authored] private float _failedHideDelay = 0.5f;

    [Authored] private DynamicShowHideUiElementsSequence _showHideAnimation = new();
    [Authored] private ScreenComponentCaller _caller = new();
    [Authored] private List<TreasureScreenViewExt> _exts1 = [];
    [Authored] private List<TreasureScreenViewExt> _exts2 = [];
    [Authored] private List<TreasureScreenViewExt> _exts3 = [];

    private ExtController<TreasureScreenViewExt>? _exts;
    private Routine? _hiding;

    public event Action<TreasureScreenView>? OnViewHidden;

    public DynamicShowHideUiElementsSequence ShowHideAnimation => _showHideAnimation;

    public TreasureController Controller { get; private set; } = null!;

    public ICanvasVisual CanvasVisual { get; private set; } = null!;

    public void Initialize(TreasureController controller, ICanvasVisual canvasVisual)
    {
        (Controller, CanvasVisual) = (controller, canvasVisual);
        // Has to come before the animation is used, since CreateExts also creates the animation.
        _exts ??= CreateExts();
        _caller.Root ??= Object;
        _caller.Show(canvasVisual);
        _showHideAnimation.ForceShow();
        _exts.Initialize();
    }

    /// <summary>
    /// The delay is chosen when Hide is called, so a later change of IsSuccess does not alter it.
    /// With the default values a hunt that succeeded stays for 1 second and any other for 0.5.
    /// </summary>
    public void Hide() => _hiding = DelayManager.Instance.ExecuteInTime(
        Controller.IsSuccess.Value ? _successHideDelay : _failedHideDelay, () => _showHideAnimation.Hide(() => OnViewHidden?.Invoke(this)));

    public void Dispose()
    {
        // Otherwise the delayed call could still animate the panel and report it as hidden after
        // its disposal.
        _hiding?.Stop();
        _exts!.Dispose();
        _caller.Hide();
        _showHideAnimation.Close();
        Controller = null!;
    }

    private ExtController<TreasureScreenViewExt> CreateExts()
    {
        var exts = new ExtController<TreasureScreenViewExt>(ext => ext.Create(this), static ext => ext.Initialize(), static ext => ext.Dispose());
        exts.AddExts(_exts1);
        exts.AddExts(_exts2);
        exts.AddExts(_exts3);
        exts.Create();
        _showHideAnimation.Create();
        return exts;
    }
}

/// <summary>Shows one side of a hunt.</summary>
public abstract class TreasureScreenViewExt : OwnedPart<TreasureScreenView>
{
    public TreasureScreenView View => Owner;

    protected TreasureController Hunt => View.Controller;
}
