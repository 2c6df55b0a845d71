using Farmstead.Economy;
using Farmstead.Levels;
using Farmstead.Perks;
using Farmstead.Ui;

namespace Farmstead.Trials;

/// <summary>
/// Lets the automatic player wait until all windows have come that greet whoever comes back: who pressed something else meanwhile
/// would hardly see them.
/// </summary>
public sealed class Greetings
{
    /// <summary>Seconds after a window in which the player looks whether another one follows.</summary>
    private const double Breath = 1;

    /// <summary>Seconds for which the player waits at most for a window that does not come.</summary>
    private const double Patience = 5;

    private double _calmAt;
    private double _latest;

    /// <summary>
    /// Whether presses do not count: the player chooses talents, which are taught on the first morning that they are open, or the
    /// place is finished, where no stall waits to be raised and the journey has windows of its own.
    /// </summary>
    private bool _isBusyOtherwise;

    public bool AreOver { get; private set; }

    /// <summary>How often the player pressed something until the farm lay open, and a stall could be raised.</summary>
    public int Presses { get; private set; }

    /// <summary>Notes a look of the player at the screen.</summary>
    /// <param name="top">The window in front, or the farm's own screen.</param>
    public void Look(CanvasVisualBase? top)
    {
        if (AreOver) return;
        var stations = Level.Current!.StationsController;
        _isBusyOtherwise = top is PerksPopup or PerkEntityPopup || stations.NotMaxCount.Value == 0;
        var now = Clock.UnscaledTime;
        var steps = LocalGameManager.Instance.GameSequential;
        var isGreeted = top is PopupBase and not StationPopupBase;
        if (isGreeted || _latest == 0) _latest = now + Patience;
        if (isGreeted || _calmAt == 0 || steps.Launcher != steps.BaseLauncher || steps.BaseLauncher.CurrentProcess is not null)
            _calmAt = now + Breath;
        // The last greeting may open the window of a stall that can be paid. Where none stands, nobody has been away.
        AreOver = top is StationPopupBase || now >= Math.Min(_calmAt, _latest) || stations.BuiltCount == 0;
    }

    /// <summary>
    /// Counts a press that only collects. To choose between gifts is none, nor to take part in the next race and come back from its
    /// lake.
    /// </summary>
    public void CountPress(SceneObject button)
    {
        if (AreOver || _isBusyOtherwise || button.Get<GiftChoiceView>() is not null || button.Name is "begin" or "back") return;
        Presses++;
    }
}
