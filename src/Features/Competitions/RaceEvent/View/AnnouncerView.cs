using Farmstead.Core;
using Farmstead.Levels;
using Farmstead.Ui;

namespace Farmstead.Competitions;

/// <summary>
/// Calls out over the farm how the race goes, one thing after another, and falls silent at the race's end. A call that a window
/// or other news would hide waits, unless it was read by then.
/// </summary>
public sealed class AnnouncerView : Component, IScreenComponent
{
    /// <summary>Seconds that the player gets to read a call.</summary>
    private const double ReadingTime = 1.5;

    [Authored] private TextUniversal _text = null!;
    [Authored] private Image _picture = null!;

    /// <summary>Shows a call about the race. The call is seen until this has played, and then until its hiding has.</summary>
    [Authored] private DynamicShowHideUiElementsSequence _showAnimation = new();

    /// <summary>News of the farm that comes up in the same place: calls about the race wait until it has been told.</summary>
    [Authored] private List<NewsPlate> _news = [];

    private AnnouncerCall? _said;
    private double _saidAt;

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
        this.HearWindows(Refresh);
        foreach (var news in _news) this.Hear(news.IsTelling, Refresh);
        this.AtEnd(() =>
        {
            Announcer.OnChanged -= Refresh;
            MakeWay();
        });
        Refresh();
    }

    private void Refresh()
    {
        if (!RegularCompetitionManager.Instance.IsEntityActive.Value) FallSilent();
        else if (ScreensManager.Instance.IsScreenCovered || _news.Exists(static news => news.IsTelling.Value)) MakeWay();
        else if (_said is null) TryShowFromQueue();
        else if (_said.Number() is { } number) Write(_said, number);
    }

    private void MakeWay()
    {
        if (_said is not null)
        {
            _said.SeenFor += Clock.UnscaledTime - _saidAt;
            if (_said.SeenFor < ReadingTime) Announcer.PutBack(_said);
        }
        FallSilent();
    }

    private void FallSilent()
    {
        _said = null;
        _showAnimation.ForceHide();
    }

    private void TryShowFromQueue()
    {
        (_said, _saidAt) = (Announcer.Take(), Clock.UnscaledTime);
        if (_said is null) return;
        _picture.Sprite = _said.Data.Picture ?? RegularCompetitionManager.Instance.Entity.Value!.CatchInfo.Sprite;
        Write(_said, _said.Number()!.Value);
        _showAnimation.Show(() => _showAnimation.Hide(TryShowFromQueue));
    }

    private void Write(AnnouncerCall call, int number) =>
        _text.SetText(call.Words, number, call.Who?.Name ?? "", call.Who?.Race.TargetValue ?? 0);
}
