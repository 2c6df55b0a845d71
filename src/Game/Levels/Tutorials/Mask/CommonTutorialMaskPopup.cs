using Farmstead.Core;
using Farmstead.Ui;

namespace Farmstead.Levels;

public sealed class CommonTutorialShowInfo : PopupShowInfo
{
    public required CommonTutorialConfig TutorialConfig { get; init; }
}

/// <summary>
/// The popup of a tutorial that shows where to press: a hand points there, and a dark cover lies over everything else and takes
/// the presses that are not meant.
/// </summary>
public sealed class CommonTutorialMaskPopup : PopupBase
{
    /// <summary>
    /// The place of a lesson's cover in the drawing order while nothing is seen of it: below all windows and the screen.
    /// </summary>
    private const int LowestOrder = -1;

    /// <summary>Seconds after the cover's return in which presses are meant for the window that lay over it.</summary>
    private const double ReturnTime = 0.5;

    /// <summary>The thing that bears the lesson's hand.</summary>
    [Authored] private SceneObject _root = null!;

    /// <summary>The part of the screen that stays bright.</summary>
    [Authored] public Rectangle MaskImage { get; private set; } = null!;

    /// <summary>The dark cover around the bright part.</summary>
    [Authored] public InvertedMaskImage MaskBGImage { get; private set; } = null!;

    /// <summary>On while there is a dark cover.</summary>
    [Authored] private SwitchableUiElementBase _maskSwitcher = null!;

    /// <summary>
    /// The shape of what stays bright around a row or a broad button: a round one would cut through what stands above and below.
    /// </summary>
    [Authored] private Sprite _flatShape = null!;

    /// <summary>Says what the feature is good for that the lesson is about.</summary>
    [Authored] private TextUniversal? _words;

    /// <summary>Seen while there are words to read.</summary>
    [Authored] private SceneObject? _plate;

    /// <summary>Whether steps have a dark cover where they do not say otherwise.</summary>
    [Authored] private bool _hasMaskDefaultUiInfo = true;

    /// <summary>How hand and cover look at steps that do not change them.</summary>
    [Authored] private List<CommonTutorialUiInfoExt> _defaultUiInfoExts = [];

    [Authored] private List<CommonTutorialPopupExt> _exts = [];

    private CommonTutorialUiElement? _tutorialUiElement;
    private CommonTutorialUiElement _prefab = null!;
    private CommonTutorialConfig? _config;
    private bool _isSeen = true;
    private double _returnedAt = double.NegativeInfinity;

    public ExtController<CommonTutorialPopupExt> Exts { get; private set; } = null!;

    private static FeatureDoorsManager Doors => FeatureDoorsManager.Instance;

    /// <summary>The look of steps that say nothing about it.</summary>
    public CommonTutorialUiInfo DefaultUiInfo { get; private set; } = null!;

    /// <summary>The look of the present step; none while nothing is shown.</summary>
    public CommonTutorialUiInfo? CurrentInfo { get; private set; }

    /// <summary>Whether there is a hand. Without one the cover would only block the game.</summary>
    public bool IsPointing { get; private set; }

    /// <summary>Where on the screen the hand points; none while there is no hand to be seen.</summary>
    public Vector2? PointedPlace
    {
        get
        {
            if (_tutorialUiElement is not { Object.ActiveInHierarchy: true } hand || !_isSeen) return null;
            return new Vector2(hand.Rect.Position.X, hand.Rect.Position.Y);
        }
    }

    /// <summary>Whether the player cannot reach what the hand points to, and may do anything else meanwhile.</summary>
    public bool IsWaiting => !_isSeen && CurrentInfo is { IsActive: true };

    /// <summary>Whether the window that lay over it has just gone.</summary>
    public bool HasJustReturned => Clock.UnscaledTime - _returnedAt < ReturnTime;

    public override bool AnswersPresses => base.AnswersPresses && !HasJustReturned;

    public override void Create()
    {
        base.Create();
        DefaultUiInfo = new CommonTutorialUiInfo
        {
            HasMask = _hasMaskDefaultUiInfo,
            MaskSize = MaskImage.Size,
            MaskSprite = MaskBGImage.Shape,
            Exts = _defaultUiInfoExts,
        };
        Exts = ExtController.Of<CommonTutorialPopupExt, CommonTutorialMaskPopup>(this);
        Exts.AddExts(_exts);
        Exts.Create();
    }

    /// <param name="target">The only thing that can be pressed at the tutorial's step; none where that means a place.</param>
    public void RefreshStepInfo(CommonTutorialUiInfo info, Rectangle? target = null)
    {
        MaskBGImage.Target = target;
        DefaultUiInfo.SortingOrder = _isSeen ? ScreensManager.GetPopupSortingIndex(this) : LowestOrder;
        if (info != CurrentInfo) Say(FindNews(info));
        CurrentInfo = info;
        if (_tutorialUiElement is not { } hand) return;
        info.Apply(hand, _prefab, this);
        for (var i = 0; i < Exts.Count; i++) Exts[i].RefreshInfo(info);
    }

    /// <summary>Lets the lesson's cover be seen, or steps back behind whatever the player does instead.</summary>
    public void SwitchPopupAvailable(bool isSeen)
    {
        if (_isSeen == isSeen) return;
        _isSeen = isSeen;
        Rect.LocalScale = isSeen ? Vector3.One : Vector3.Zero;
        if (isSeen) _returnedAt = Clock.UnscaledTime;
    }

    /// <summary>Shows or hides hand, cover and words; the popup itself stays open.</summary>
    public void SwitchContent(bool isActive)
    {
        if (ScreenCanvas.Enabled != isActive) SwitchVisibility(isActive);
    }

    /// <summary>Puts the lesson's cover behind or before its neighbours.</summary>
    public void SetSibling(int index)
    {
        index = Math.Clamp(index, 0, Object.Parent!.Children.Count - 1);
        // Called in each frame: setting the popup's place again, although it is the same, would sort all popups anew.
        if (Object.SiblingIndex != index) Object.SiblingIndex = index;
    }

    public void SwitchMask(bool hasMask) => _maskSwitcher.SwitchActivity(hasMask);

    /// <param name="size">
    /// The size of the bright place around something in the level. A widget has one as large as the widget.
    /// </param>
    public void ShapeMask(Vector2 size, Sprite shape)
    {
        if (MaskBGImage.Target is { } target) (size, shape) = FitAround(target, shape);
        MaskImage.SetSize(size);
        MaskBGImage.Shape = shape;
    }

    /// <summary>Brightens the widget or the place to which the hand points.</summary>
    public void RefreshMaskPosition() => MaskImage.Position = MaskBGImage.Target is { } target
        ? target.PointToWorld(new Vector3(target.Area.Center, 0)) : _tutorialUiElement!.Rect.Position;

    protected override void ShowImpl()
    {
        if (ShowData is not CommonTutorialShowInfo { TutorialConfig: { } config }) return;
        (_config, _prefab) = (config, config.Prefab);
        _tutorialUiElement = _prefab.Instantiate(_root);
        _tutorialUiElement.Initialize();
        MaskBGImage.WaysOut = ScreensManager.AllVisualsIEnumeratorFromTop()
            .SelectMany(static window => window.CloseButtons)
            .Where(static button => button.Object.ActiveInHierarchy).Select(static button => button.Rectangle);
        Exts.Initialize();
        RefreshStepInfo(config.UiInfos[0]);
        IsPointing = true;
    }

    protected override void HideImpl()
    {
        CurrentInfo = null;
        IsPointing = false;
        SwitchPopupAvailable(true);
        _returnedAt = double.NegativeInfinity;
        if (_tutorialUiElement is not { } hand) return;
        if (_config?.Door is { } door) Doors.Know(door);
        Exts.Dispose();
        _tutorialUiElement = null;
        hand.Dispose();
        hand.Object.Destroy();
    }

    /// <summary>A bright place in which a widget lies with all its corners, and a little air.</summary>
    private (Vector2 Size, Sprite Shape) FitAround(Rectangle widget, Sprite round)
    {
        var size = widget.Area.Transform(widget.LocalToWorld).Size;
        return size.X > 2 * size.Y ? (size + new Vector2(44), _flatShape) : (size * 1.3f + new Vector2(60), round);
    }

    /// <summary>
    /// The words about a feature that has opened, with the lesson's first step only, and only for a player who has not heard
    /// them.
    /// </summary>
    private string FindNews(CommonTutorialUiInfo step) =>
        _config is { Door: { } door } && step == _config.UiInfos[0] && Doors.IsNews(door) ? door.News : "";

    private void Say(string words)
    {
        _plate?.Active = words.Length > 0;
        _words?.SetText(words, true);
    }

    protected override void SwitchVisibility(bool isActive)
    {
        base.SwitchVisibility(isActive);
        if (_tutorialUiElement is not null) _tutorialUiElement.Object.Active = isActive;
    }
}
