using Farmstead.Core;
using Farmstead.Ui;

namespace Farmstead.Competitions;

/// <summary>Calls out over the farm how the race goes, one thing after another, and falls silent at its end.</summary>
public sealed class AnnouncerView : Component, IScreenComponent
{
    [Authored] private TextUniversal _text = null!;

    /// <summary>A call lasts as long as this, and then as long as its hide.</summary>
    [Authored] private DynamicShowHideUiElementsSequence _showAnimation = new();

    private bool _isCalling;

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
        this.AtEnd(() =>
        {
            Announcer.OnChanged -= Refresh;
            FallSilent();
        });
        Refresh();
    }

    private void Refresh()
    {
        if (!RegularCompetitionManager.Instance.IsEntityActive.Value) FallSilent();
        else if (!_isCalling) CallNext();
    }

    private void FallSilent()
    {
        _isCalling = false;
        _showAnimation.ForceHide();
    }

    private void CallNext()
    {
        _isCalling = !Announcer.IsEmpty;
        if (!_isCalling) return;
        var (text, number) = Announcer.Take();
        _text.SetText(text, number);
        _showAnimation.Show(() => _showAnimation.Hide(CallNext));
    }
}
