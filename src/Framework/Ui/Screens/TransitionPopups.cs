using Farmstead.Audio;

namespace Farmstead.Ui;

/// <summary>When the player can press things again after a transition between screens.</summary>
public enum TransitionBlockUiHideType
{
    /// <summary>
    /// After a transition between screens, the code that asked for it decides when the player can press things again.
    /// </summary>
    None = 0,

    /// <summary>Things can be pressed as soon as the cover begins to go.</summary>
    StartHide = 1,

    /// <summary>Things can be pressed when the cover has gone.</summary>
    FinishHide = 2,
}

/// <summary>A request to cover the screen.</summary>
public sealed class CommonTransitionPopupShowInfo : PopupShowInfo
{
    /// <summary>Called when the screen is covered: the time to exchange what lies beneath.</summary>
    public Action? ShowCallback { get; set; }
}

/// <summary>Covers the screen while something beneath it is exchanged, and keeps the player's hands off meanwhile.</summary>
public abstract class CommonTransitionPopupBase : PopupBase
{
    /// <summary>
    /// The key under which the interface is blocked while a cover lies over the screen and something beneath it is exchanged.
    /// </summary>
    public const string TransitionKey = "transition";

    [Authored] private AudioSystemUnit? _showSound;
    [Authored] private AudioSystemUnit? _hideSound;

    /// <summary>Whether the cover goes by itself as soon as it has covered the screen.</summary>
    [Authored] private bool _autoHide;

    [Authored] private TransitionBlockUiHideType _blockUiHideType = TransitionBlockUiHideType.FinishHide;

    private Action? _showCallback;

    /// <summary>Whether the transition covers the screen.</summary>
    public bool IsShowed { get; private set; }

    protected override void ShowImpl()
    {
        _showCallback = (ShowData as CommonTransitionPopupShowInfo)?.ShowCallback;
        IsShowed = false;
        ScreensManager.BlockUi(TransitionKey);
        AudioUtils.Play(_showSound);
        OnHide += OnGone;
    }

    protected override void HideImpl()
    {
        _showCallback = null;
        if (_blockUiHideType == TransitionBlockUiHideType.StartHide) ScreensManager.UnBlockUi(TransitionKey);
        AudioUtils.Play(_hideSound);
    }

    /// <summary>Called when the transition covers the screen.</summary>
    protected virtual void InvokeShow()
    {
        IsShowed = true;
        _showCallback?.Invoke();
        if (_autoHide) ClosePopup();
    }

    private void OnGone()
    {
        if (_blockUiHideType == TransitionBlockUiHideType.FinishHide) ScreensManager.UnBlockUi(TransitionKey);
    }
}

/// <summary>A transition that covers the screen with its show animation.</summary>
public class DynamicTransitionPopup : CommonTransitionPopupBase
{
    protected override void InvokeShowCallback() => InvokeShow();

    protected override void ShowImpl()
    {
        base.ShowImpl();
        // A transition without an animation covers the screen at once. No animation's end would tell that to those who wait
        // for it.
        if (!IsShowAnimated) OnShown += InvokeShow;
    }
}

/// <summary>The cover that hides the change from one level to another.</summary>
public sealed class TransitionPopup : DynamicTransitionPopup;

/// <summary>The black cover of a transition, where nothing else shall be seen.</summary>
public sealed class TransitionPopupBlack : DynamicTransitionPopup;
