using System.Collections;
using Farmstead.Core;
using Farmstead.Services;

namespace Farmstead.Ui;

/// <summary>Where lines of text come up, one after the other. It goes with the last one.</summary>
public sealed class ToastPopup : PopupBase
{
    /// <summary>Where the lines appear; left out, on the popup itself.</summary>
    [Authored] private SceneObject? _elementsRoot;

    [Authored] private ToastUiElement _uiElementPrefab = null!;

    private readonly Queue<TextualToastInfo> _toastQueue = [];
    private TextualToastInfo? _currentToast;

    /// <summary>Shows a line now, or after those that wait. What is on the screen or waits already is not shown twice.</summary>
    public void ShowToast(TextualToastInfo toast)
    {
        if (toast == _currentToast || _toastQueue.Contains(toast)) return;
        _toastQueue.Enqueue(toast);
        if (_currentToast is null) ShowNext();
    }

    private void ShowNext()
    {
        if (!_toastQueue.TryDequeue(out _currentToast))
        {
            ClosePopup();
            return;
        }
        var element = PoolUtils.GetFromPool(_uiElementPrefab, _elementsRoot ?? Object);
        element.OnShowed += OnShowed;
        element.Show(_currentToast);
    }

    private void OnShowed(ToastUiElement element)
    {
        element.OnShowed -= OnShowed;
        PoolUtils.ReturnObject(element);
        ShowNext();
    }
}

/// <summary>One line of text that comes and goes.</summary>
public sealed class ToastUiElement : Component
{
    /// <summary>Its first state is the coming, and "Hide" the going; left out, the own one.</summary>
    [Authored] private Animator? _animator;

    [Authored] private Text _text = null!;

    /// <summary>How the line looks that the content wrote: those before may have looked otherwise.</summary>
    private ToastExtendedTextInfo? _own;

    public event Action<ToastUiElement>? OnShowed;

    private Animator? Animator => _animator ??= Get<Animator>();

    public void Show(TextualToastInfo toast)
    {
        _own ??= new ToastExtendedTextInfo { TextColor = _text.Color, FontSize = _text.Size };
        var look = toast.ExtendedTextInfo ?? _own;
        _text.Value = Texts.Get(toast.Text);
        _text.Color = look.TextColor;
        _text.Size = look.FontSize > 0 ? look.FontSize : _own.FontSize;
        Animator?.Rebind();
        DelayManager.Instance.ExecuteRoutine(Pass(toast));
    }

    private IEnumerator Pass(TextualToastInfo toast)
    {
        yield return Wait.RealSeconds(toast.DelayToHide);
        Animator?.SetTrigger(AnimatorConstants.HideKey);
        yield return Wait.RealSeconds(toast.HideDuration);
        OnShowed?.Invoke(this);
    }
}
