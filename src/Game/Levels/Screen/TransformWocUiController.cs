using Farmstead.Core;
using Farmstead.Ui;

namespace Farmstead.Levels;

/// <summary>
/// Shows marks on the screen for all things of one kind in the level that the player should notice, such as the investor.
/// </summary>
public sealed class TransformWocUiController : Component, IScreenComponent
{
    /// <summary>
    /// The kind of things in the level that get marks on the screen; the level's list of such things names the same kind.
    /// </summary>
    [Authored(Words = typeof(WocTypes))] private string _type = "Default";

    [Authored] private TransformWocView _elementPrefab = null!;

    /// <summary>
    /// The rectangle within which the marks for things in the level stay; left out, the component's own rectangle.
    /// </summary>
    [Authored(Own = true)] private Rectangle _rootRect = null!;

    /// <summary>The rectangle in which a marked thing counts as seen; left out, the one in which the marks stay.</summary>
    [Authored] private Rectangle? _offscreenRect;

    /// <summary>Whether a new mark lies below those that are there already.</summary>
    [Authored] private bool _isInstantiateAsFirstSibling;

    private readonly List<TransformWocView> _targetsUi = [];

    public ICanvasVisual VisualRoot { get; set; } = null!;

    public void Show()
    {
        if (Level.Current?.GetWorldObjectConnector<TransformWocConnector>(_type) is not { } connector)
            return;
        connector.OnTargetAdded += Add;
        connector.OnTargetRemoved += Remove;
        this.AtEnd(() =>
        {
            connector.OnTargetAdded -= Add;
            connector.OnTargetRemoved -= Remove;
        });
        foreach (var target in connector.CurrentTargets) Add(target);
    }

    public void Hide()
    {
        while (_targetsUi.Count > 0) Remove(_targetsUi[0].Target!);
    }

    private void Add(IWocTarget target)
    {
        var view = PoolUtils.GetFromPool((target as IWocOverrideView)?.OverrideWocView ?? _elementPrefab, _rootRect.Object);
        _targetsUi.Add(view);
        if (_isInstantiateAsFirstSibling) view.Object.SiblingIndex = 0;
        view.Initialize(target, _rootRect, _offscreenRect ?? _rootRect, VisualRoot);
    }

    private void Remove(IWocTarget target)
    {
        if (_targetsUi.Find(shown => shown.Target == target) is not { } view) return;
        _targetsUi.Remove(view);
        view.Dispose();
        PoolUtils.ReturnObject(view);
    }
}

/// <summary>A mark on the screen that leads to a thing in the level when it is pressed.</summary>
public sealed class LocalWOCUiElement : TransformWocView
{
    /// <summary>
    /// How fast the view moves to the thing that a mark on the screen points to: it gets there in 1 / speed seconds.
    /// </summary>
    [Authored] private float _focusSpeed = 2;

    [Authored] private Button? _button;

    protected override void InitializeImpl()
    {
        this.Hear(
            _button, () => LocalGameManager.Instance.CurrentScreen?.FocusAtGamePoint(Target!.WorldObjectPosition, _focusSpeed));
    }
}
