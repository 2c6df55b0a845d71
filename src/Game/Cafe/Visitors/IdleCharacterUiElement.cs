using Farmstead.Core;
using Farmstead.Levels;
using Farmstead.Ui;

namespace Farmstead.Cafe;

/// <summary>A visitor's button on the main screen: it is there while the visitor waits, and shows for how long.</summary>
public abstract class IdleCharacterUiElement : Component, IScreenComponent
{
    /// <summary>The visitor's button itself, which is there as long as the visitor is.</summary>
    [Authored] private SceneObject _root = null!;

    [Authored] private Button _button = null!;

    /// <summary>The animation with which the button that shows a visitor appears and disappears.</summary>
    [Authored] private DynamicShowHideUiElementsSequence _showHide = new();

    /// <summary>The share of the visitor's patience that is left.</summary>
    [Authored] private ProgressUiElementBase? _progress;

    private IIdleCharacterController? _controller;

    public ICanvasVisual VisualRoot { get; set; } = null!;

    /// <summary>Whether the visitor is there and can be answered.</summary>
    public bool IsPresent { get; private set; }

    public virtual void Create() => _showHide.Create();

    public virtual void Show()
    {
        _root.Active = false;
        if (VisualRoot.ShowData is not LevelScreenShowInfo info || GetController(info) is not { } controller) return;
        _controller = controller;
        this.Hear(controller.IsActive, isActive => RefreshActivity(isActive, isForce: false));
        this.Hear(controller.Timer.Value, RefreshProgress);
        this.Hear(_button, controller.UiClick);
        RefreshActivity(controller.IsActive.Value, isForce: true);
    }

    public virtual void Hide()
    {
        if (IsPresent) IdleCharacterDispose();
        IsPresent = false;
        _controller = null;
        _showHide.Close();
    }

    /// <summary>Finds the visitor whom this button stands for; none where the level has no such visitor.</summary>
    protected abstract IIdleCharacterController? GetController(LevelScreenShowInfo info);

    protected virtual void RefreshValues() => RefreshProgress();

    /// <summary>Called when the button appears.</summary>
    protected virtual void IdleCharacterInit() { }

    /// <summary>Called before the button that shows a visitor goes.</summary>
    protected virtual void IdleCharacterDispose() { }

    private void RefreshProgress()
    {
        if (IsPresent) _progress?.ApplyProgress(_controller!.Timer.Ratio);
    }

    private void RefreshActivity(bool isActive, bool isForce)
    {
        var wasActive = IsPresent;
        IsPresent = isActive;
        if (isActive)
        {
            _root.Active = true;
            RefreshValues();
            _showHide.Show(null, isForce);
            IdleCharacterInit();
            return;
        }
        if (wasActive) IdleCharacterDispose();
        _showHide.Hide(() => _root.Active = false, isForce);
    }
}

/// <summary>The critic's button on the level's screen.</summary>
public sealed class VipUiElement : IdleCharacterUiElement
{
    protected override IIdleCharacterController? GetController(LevelScreenShowInfo info) => info.Level.VipDirector;
}
