using Farmstead.Core;
using Farmstead.Ui;

namespace Farmstead.Competitions;

/// <summary>Calls out over the farm how the race goes, one thing after another, and falls silent at its end.</summary>
public sealed class AnnouncerView : Component, IScreenComponent
{
    [Authored] private TextUniversal _text = null!;

    /// <summary>A call lasts as long as this, and then as long as its hide.</summary>
    [Authored] private DynamicShowHideUiElementsSequence _showAnimation = new();

    private readonly List<(AnnouncerData Data, int Number)> _queue = [];
    private readonly FollowPhase _race = new();
    private bool _isCalling;

    public ICanvasVisual VisualRoot { get; set; } = null!;

    private static RegularCompetitionManager Manager => RegularCompetitionManager.Instance;

    public void Create()
    {
        _showAnimation.Create();
        _showAnimation.ForceHide();
    }

    public void Show()
    {
        this.Follow(Manager.IsEntityActive, SwitchActivity);
        this.AtEnd(() => SwitchActivity(false));
    }

    private void SwitchActivity(bool isActive)
    {
        _race.StopFollowing();
        _queue.Clear();
        _isCalling = false;
        _showAnimation.ForceHide();
        if (!isActive || Manager.Entity.Value?.Competition.Value is not { } race) return;
        foreach (var data in Manager.Config.AnnouncerDatas) data.Watch(race, _race, Call);
    }

    /// <summary>Each kind waits once at most, with its newest number.</summary>
    private void Call(AnnouncerData data, int number)
    {
        _queue.RemoveAll(waiting => waiting.Data == data);
        _queue.Add((data, number));
        if (!_isCalling) CallNext();
    }

    private void CallNext()
    {
        _isCalling = _queue.Count > 0;
        if (!_isCalling) return;
        var (data, number) = _queue[0];
        _queue.RemoveAt(0);
        _text.SetText(data.RandomText, number);
        _showAnimation.Show(() => _showAnimation.Hide(CallNext));
    }
}
