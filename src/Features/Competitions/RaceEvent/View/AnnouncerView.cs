using Farmstead.Core;
using Farmstead.Ui;

namespace Farmstead.Competitions;

/// <summary>
/// Calls out over the farm how the race goes, one thing after another, and falls silent at its end. What a window would hide
/// waits.
/// </summary>
public sealed class AnnouncerView : Component, IScreenComponent
{
    [Authored] private TextUniversal _text = null!;

    /// <summary>Takes the presses while there is a call, so that none reaches what the call covers.</summary>
    [Authored] private CanvasGroup _plate = null!;

    /// <summary>A call lasts as long as this, and then as long as its hide.</summary>
    [Authored] private DynamicShowHideUiElementsSequence _showAnimation = new();

    private AnnouncerCall? _said;

    public ICanvasVisual VisualRoot { get; set; } = null!;

    private static AnnouncerController Announcer => RegularCompetitionManager.Instance.Announcer;

    public void Create()
    {
        _showAnimation.Create();
        _showAnimation.ForceHide();
    }

    public void Show()
    {
        Announcer.OnChanged += Refresh;
        ScreensManager.Instance.OnAnyShowHide += Refresh;
        this.AtEnd(() =>
        {
            Announcer.OnChanged -= Refresh;
            ScreensManager.Instance.OnAnyShowHide -= Refresh;
            MakeWay();
        });
        Refresh();
    }

    private void Refresh()
    {
        if (!RegularCompetitionManager.Instance.IsEntityActive.Value) FallSilent();
        else if (ScreensManager.Instance.IsScreenCovered) MakeWay();
        else if (_said is null) CallNext();
    }

    private void MakeWay()
    {
        if (_said is not null) Announcer.PutBack(_said);
        FallSilent();
    }

    private void FallSilent()
    {
        _said = null;
        _plate.BlocksPointer = false;
        _showAnimation.ForceHide();
    }

    private void CallNext()
    {
        _said = Announcer.Take();
        _plate.BlocksPointer = _said is not null;
        if (_said is null) return;
        _text.SetText(_said.Data.RandomText, _said.Number()!);
        _showAnimation.Show(() => _showAnimation.Hide(CallNext));
    }
}
