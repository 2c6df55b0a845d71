using Farmstead.Core;
using Farmstead.Levels;
using Farmstead.Start;
using Farmstead.Ui;

namespace Farmstead.Competitions;

/// <summary>
/// Opens the window of the very first race event by itself, as soon as the event is there. For a moment the window takes no
/// press.
/// </summary>
public sealed class WelcomeForceShowRegularExt : IFollower
{
    public const string Key = "reg_event_welcome";

    private readonly RegularCompetitionManager _manager;
    private readonly PopupSequentialExec _step;

    public WelcomeForceShowRegularExt(RegularCompetitionManager manager)
    {
        (_manager, _step) = (manager, new PopupSequentialExec(Show, isNews: true));
        this.Hear(manager.Config.Conditions, TryShow);
        this.Hear(manager.Entity.Value!.StatesController.CurrentState, TryShow);
    }

    public void Dispose() => this.StopFollowing();

    private void TryShow()
    {
        if (_manager.Entity.Value is not { State: WelcomeState }) return;
        if (!CommonConditionsUtils.IsConditionsSuccess(_manager.Config.Conditions)) return;
        this.StopFollowing();
        LocalGameManager.Instance.GameSequential.Add(_step);
    }

    private PopupBase? Show()
    {
        // The player may have joined the race event meanwhile.
        if (_manager.Entity.Value is not { State: WelcomeState welcome }) return null;
        ScreensManager.Instance.BlockUiFor(Key, _manager.Config.PopupLockDelay);
        return welcome.ShowPopup();
    }
}
