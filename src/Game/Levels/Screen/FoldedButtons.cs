using Farmstead.Core;
using Farmstead.Life;
using Farmstead.Ui;

namespace Farmstead.Levels;

/// <summary>
/// Keeps the level free: buttons that are not needed all the time lie behind an opener. They unfold when it is pressed, and
/// fold again when it is pressed once more, one of them has opened something or the player presses beside them.
/// </summary>
public sealed class FoldedButtons : Component, IScreenComponent
{
    /// <summary>Unfolds the buttons, and folds them again.</summary>
    [Authored] public Button Opener { get; private set; } = null!;

    /// <summary>Tells of something behind one of the folded buttons.</summary>
    [Authored] private IndicatorComponent _news = null!;

    /// <summary>The sheet that bears the folded buttons.</summary>
    [Authored] private Canvas _sheet = null!;

    /// <summary>Covers everything else while the buttons are unfolded, and folds them when it is pressed.</summary>
    [Authored] public Button Beside { get; private set; } = null!;

    /// <summary>
    /// For chests and offers: while one of these buttons is there, the opener is shown even if no feature has opened yet.
    /// </summary>
    [Authored] private List<SceneObject> _presents = [];

    /// <summary>Plays when the buttons unfold.</summary>
    [Authored] private DynamicUiElementsSequence? _unfolding;

    private List<FeatureDoorButton> _doors = [];
    private List<IndicatorComponent> _indicators = [];

    public ICanvasVisual VisualRoot { get; set; } = null!;

    /// <summary>The sheet behind the folded buttons; none where they lie on nothing.</summary>
    public Rectangle? Paper => _unfolding?.Rectangle;

    public bool IsUnfolded => _sheet.Enabled;

    public void Create()
    {
        _doors = _sheet.Object.GetBelow<FeatureDoorButton>(includeInactive: true);
        _indicators = _sheet.Object.GetBelow<IndicatorComponent>(includeInactive: true);
    }

    public void Show()
    {
        Fold();
        this.Hear(Opener, () =>
        {
            if (IsUnfolded) Fold();
            else Unfold();
        });
        this.Hear(Beside, Fold);
        this.Hear(ScreensManager.Instance.NestingIndex, Fold);
        foreach (var indicator in _indicators) this.Hear(indicator.IsNotification, Refresh);
        // The folded buttons are looked at now and then, since offers and chests come and go without an event.
        this.EverySecond(Refresh);
        var doors = FeatureDoorsManager.Instance;
        doors.OnConditionRefresh += Refresh;
        this.AtEnd(() => doors.OnConditionRefresh -= Refresh);
        Refresh();
    }

    public void Unfold()
    {
        if (IsUnfolded) return;
        // A station's popup would cover the unfolded buttons and take their presses.
        Level.Current?.LevelPopupController.CloseCurrent(null, true);
        Switch(true);
        _unfolding?.AnimateShow();
    }

    private void Fold() => Switch(false);

    private void Switch(bool isUnfolded)
    {
        _sheet.Enabled = Beside.Object.Active = isUnfolded;
        Refresh();
    }

    /// <summary>Shows the opener as soon as there are buttons behind it.</summary>
    private void Refresh()
    {
        Object.Active = _doors.Exists(static door => door.IsOpen) || _presents.Exists(static present => present.Active);
        // While the folded row of buttons is open, the player sees the news marks on the buttons themselves.
        var news = IsUnfolded ? []
            : _indicators.FindAll(static mark => mark.IsNotification.Value && mark.Object.ActiveInHierarchy);
        _news.IsLasting = news.Exists(static mark => mark.IsLasting);
        _news.SetNotification(news.Count > 0);
    }
}
