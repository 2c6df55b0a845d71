using Farmstead.Core;
using Farmstead.Effects;
using Farmstead.Ui;

namespace Farmstead.Levels;

/// <summary>
/// The place of a feature's button: empty at first, a closed button when the feature is next to open, and the button itself from
/// then on, which drops into its place with a small feast.
/// </summary>
public sealed class FeatureDoorButton : Component, IScreenComponent
{
    [Authored] private FeatureDoor _door = null!;

    /// <summary>Says where the feature opens.</summary>
    [Authored] private ClosedButton _closed = null!;

    /// <summary>
    /// What the closed button says when the player has come far enough, and the feature only leaves some time to the one that
    /// opened before.
    /// </summary>
    [Authored(Text = true)] private string _soon = "";

    /// <summary>Bears the same words on the closed button, where there is room for them.</summary>
    [Authored] private TextUniversal? _words;

    /// <summary>
    /// Whether the place stays free while it is empty, so that the buttons below it are always where the player knows them.
    /// </summary>
    [Authored] private bool _keepsPlace;

    /// <summary>The feature's own button.</summary>
    [Authored] private SceneObject _open = null!;

    /// <summary>Plays when the player sees that the feature has opened.</summary>
    [Authored] private DynamicUiElementsSequence? _arrival;

    [Authored] private GameImpactInfo _feast = new();

    public ICanvasVisual VisualRoot { get; set; } = null!;

    public bool IsOpen => Doors.IsOpen(_door);

    private static FeatureDoorsManager Doors => FeatureDoorsManager.Instance;

    public void Show()
    {
        Doors.OnOpened += OnOpened;
        this.AtEnd(() => Doors.OnOpened -= OnOpened);
        Doors.OnPresented += OnPresented;
        this.AtEnd(() => Doors.OnPresented -= OnPresented);
        _closed.OnPreClickEvent += ChooseWords;
        this.AtEnd(() => _closed.OnPreClickEvent -= ChooseWords);
        Refresh();
    }

    private void ChooseWords()
    {
        _closed.Words = _door.CanOpen ? _soon : _door.Where;
        _words?.SetText(_closed.Words, true);
    }

    private void OnOpened(FeatureDoor door) => Refresh();

    private void OnPresented(FeatureDoor door)
    {
        if (door != _door) return;
        _feast.Impact();
        _arrival?.AnimateShow();
    }

    private void Refresh()
    {
        var (isOpen, isNext) = (IsOpen, Doors.Next == _door);
        _open.Active = isOpen;
        _closed.Object.Active = !isOpen && isNext;
        Object.Active = isOpen || isNext || _keepsPlace;
        ChooseWords();
    }
}
