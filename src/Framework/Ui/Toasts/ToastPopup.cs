using System.Collections;
using Farmstead.Core;
using Farmstead.Life;
using Farmstead.Services;

namespace Farmstead.Ui;

/// <summary>The popup where lines of text come up, one after the other. It goes with the last one.</summary>
public sealed class ToastPopup : PopupBase
{
    /// <summary>The object below which the lines of a short notice appear; left out, the popup itself.</summary>
    [Authored] private SceneObject? _elementsRoot;

    [Authored] private ToastUiElement _uiElementPrefab = null!;

    private readonly List<TextualToastInfo> _waiting = [];
    private TextualToastInfo? _currentToast;
    private ToastUiElement? _line;

    /// <summary>Whether a notice is on the screen, and does not only wait.</summary>
    public bool IsSpeaking => _currentToast is not null;

    public bool IsShown(TextualToastInfo? toast) => toast is not null && toast == _currentToast;

    /// <summary>
    /// Shows the line now, or after those that wait. What is on the screen or waits already is not shown twice.
    /// </summary>
    public void ShowToast(TextualToastInfo toast)
    {
        if (toast == _currentToast || _waiting.Contains(toast)) return;
        if (toast.IsUrgent && _currentToast is not null) PutAside();
        _waiting.Insert(toast.IsUrgent ? 0 : _waiting.Count, toast);
        if (_currentToast is null) ShowNext();
    }

    /// <summary>Takes the line back when what it says no longer holds.</summary>
    public void TakeBack(TextualToastInfo toast)
    {
        if (toast == _currentToast)
        {
            _line!.Stop();
            Remove();
        }
        else if (!_waiting.Remove(toast)) return;
        if (_currentToast is null) ShowNext();
    }

    protected override void ShowImpl()
    {
        this.Hear(ScreensManager.NestingIndex, MakeWay);
        // Notices hear of every window that comes or goes: some lie over the main screen without leaving it.
        this.HearWindows(MakeWay);
        this.EverySecond(MakeWay);
    }

    private bool IsForNow(TextualToastInfo toast) =>
        !toast.WaitsForCalm
        || (ScreensManager.NestingIndex.Value == 0 && !ScreensManager.IsScreenCovered
            && (toast.IsOfNow || !ToastManager.Instance.IsOtherSpeaking));

    /// <summary>Makes way for a window or a lesson over which the short message would lie.</summary>
    private void MakeWay()
    {
        if (_currentToast is { } toast)
        {
            if (IsForNow(toast)) return;
            PutAside();
        }
        else if (_waiting.Count == 0) return;
        ShowNext();
    }

    /// <summary>
    /// Takes the line off the screen. It comes again afterwards, unless the player has had the time to read it.
    /// </summary>
    private void PutAside()
    {
        if (!_line!.IsRead) _waiting.Insert(0, _currentToast!);
        _line.Stop();
        Remove();
    }

    private void ShowNext()
    {
        _waiting.RemoveAll(static toast => toast.Holds?.Invoke() == false);
        if (_waiting.Count == 0)
        {
            // The notice's popup leaves the interface blocked as it goes: whoever blocked it meanwhile waits for something
            // else.
            ScreensManager.HidePopup(this, new ScreenBaseHideInfo { ShouldUnBlockUiOnHide = false });
            return;
        }
        if (_waiting.Find(IsForNow) is not { } toast) return;
        _waiting.Remove(toast);
        _currentToast = toast;
        _line = PoolUtils.GetFromPool(_uiElementPrefab, _elementsRoot ?? Object);
        _line.OnShowed += OnShowed;
        _line.Show(toast);
    }

    private void OnShowed(ToastUiElement element)
    {
        Remove();
        ShowNext();
    }

    private void Remove()
    {
        _line!.OnShowed -= OnShowed;
        PoolUtils.ReturnObject(_line);
        (_line, _currentToast) = (null, null);
    }
}

/// <summary>A notice of one line of text that appears on the screen and goes again.</summary>
public sealed class ToastUiElement : Component
{
    /// <summary>
    /// The animator of the notice's line, which starts with the coming; its "Hide" is the going. Left out, the one on the same
    /// object.
    /// </summary>
    [Authored] private Animator? _animator;

    [Authored] private Text _text = null!;

    /// <summary>The look that content gave the line of this notice: earlier notices may have looked otherwise.</summary>
    private ToastExtendedTextInfo? _own;

    private Routine? _passing;

    public event Action<ToastUiElement>? OnShowed;

    /// <summary>Whether this line of a notice was on the screen for at least half of its time.</summary>
    public bool IsRead { get; private set; }

    private Animator? Animator => _animator ??= Get<Animator>();

    public void Show(TextualToastInfo toast)
    {
        _own ??= new ToastExtendedTextInfo { TextColor = _text.Color, FontSize = _text.Size };
        var look = toast.ExtendedTextInfo ?? _own;
        _text.Value = DecimalMark.Apply(toast.Write?.Invoke() ?? Texts.Get(toast.Text));
        _text.Color = look.TextColor;
        _text.Size = look.FontSize > 0 ? look.FontSize : _own.FontSize;
        Animator?.Rebind();
        _passing = DelayManager.Instance.ExecuteRoutine(Pass(toast));
    }

    public void Stop() => _passing?.Stop();

    private IEnumerator Pass(TextualToastInfo toast)
    {
        IsRead = false;
        yield return Wait.RealSeconds(toast.DelayToHide / 2);
        IsRead = true;
        yield return Wait.RealSeconds(toast.DelayToHide / 2);
        Animator?.SetTrigger(AnimatorConstants.HideKey);
        yield return Wait.RealSeconds(toast.HideDuration);
        OnShowed?.Invoke(this);
    }
}
