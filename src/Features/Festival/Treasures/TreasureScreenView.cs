using Farmstead.Core;
using Farmstead.Services;
using Farmstead.Ui;

namespace Farmstead.Festival;

/// <summary>The panel of one treasure hunt.</summary>
public sealed class TreasureScreenView : BoundView<TreasureScreenView, TreasureController, TreasureScreenViewExt>
{
    /// <summary>Seconds for which the treasure hunt's panel stays when all treasures were found.</summary>
    [Authored] private float _successHideDelay = 1;

    /// <summary>Seconds for which the treasure hunt's panel stays when time has run out.</summary>
    [Authored] private float _failedHideDelay = 0.5f;

    [Authored] public DynamicShowHideUiElementsSequence ShowHideAnimation { get; private set; } = new();
    [Authored] private ScreenComponentCaller _caller = new();

    private bool _isCreated;
    private Routine? _hiding;

    public event Action<TreasureScreenView>? OnViewHidden;

    public override void Initialize(TreasureController entity, ICanvasVisual canvasVisual)
    {
        if (!_isCreated) ShowHideAnimation.Create();
        _isCreated = true;
        _caller.ShowFor(this, Object, canvasVisual);
        ShowHideAnimation.ForceShow();
        base.Initialize(entity, canvasVisual);
    }

    public void Hide() => _hiding = DelayManager.Instance.ExecuteInTime(
        Entity.IsSuccess.Value ? _successHideDelay : _failedHideDelay,
        () => ShowHideAnimation.Hide(() => OnViewHidden?.Invoke(this)));

    public override void Dispose()
    {
        _hiding?.Stop();
        base.Dispose();
        ShowHideAnimation.Close();
    }
}

/// <summary>A part of a treasure hunt's panel that shows one thing about the hunt.</summary>
public abstract class TreasureScreenViewExt : OwnedPart<TreasureScreenView>
{
    public TreasureScreenView View => Owner;

    protected TreasureController Hunt => View.Entity;
}
