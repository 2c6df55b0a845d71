using Farmstead.Core;
using Farmstead.Outside;
using Farmstead.Rewards;
using Farmstead.Ui;

namespace Farmstead.Levels;

/// <summary>A bubble that explains a widget. A touch beside it lets it go, and one more while it goes brings it back.</summary>
public sealed class InfoUiBubble : Component
{
    /// <summary>The rectangle that is put beside the explained widget; left out, the bubble's own one.</summary>
    [Authored(Own = true)] public Rectangle Root { get; private set; } = null!;

    /// <summary>Shows and hides the bubble.</summary>
    [Authored] private DynamicShowHideUiElementsSequence _sequence = new();

    /// <summary>Closes the bubble when it is touched.</summary>
    [Authored] private ButtonListener _closeListener = null!;

    /// <summary>The parts of the bubble's content, such as a text or rewards.</summary>
    [Authored] private List<InfoUiBubbleImpl> _impls = [];

    /// <summary>Parts of the bubble that take the size of its content.</summary>
    [Authored] private List<CustomContentSizeFitter> _sizeFitters = [];

    /// <summary>Keeps the content on the screen when the bubble stands near a side.</summary>
    [Authored] private bool _canMoveContent;

    /// <summary>Moves sideways when the bubble would leave the screen.</summary>
    [Authored] private Rectangle? _contentRoot;

    /// <summary>How far the bubble stays away from the left and the right edge of the screen.</summary>
    [Authored(Signed = true)] private float _contentBorderOffset;

    private Action? _hideCallback;
    private bool _isHiding;

    /// <param name="hideCallback">Called when the bubble has gone.</param>
    public void Initialize(Action hideCallback)
    {
        (_isHiding, _hideCallback) = (false, hideCallback);
        _closeListener.EventPointerDown += OnCloseTouched;
        _sequence.Show();
        foreach (var impl in _impls) impl.Initialize();
    }

    /// <summary>Fills the bubble with what it says about a thing on the screen.</summary>
    public void Setup(Component owner)
    {
        foreach (var impl in _impls) impl.Setup(owner);
        foreach (var fitter in _sizeFitters) fitter.ForceRefresh();
        if (!_canMoveContent || _contentRoot is null) return;
        _contentRoot.AnchoredPosition = Vector2.Zero;
        ComponentUtils.MoveFromBoundsX(_contentRoot, _contentRoot, _contentBorderOffset);
    }

    public void Hide()
    {
        _isHiding = true;
        _sequence.Hide(_hideCallback);
    }

    /// <summary>Brings the bubble back while it goes.</summary>
    public void Return()
    {
        if (!_isHiding) return;
        _isHiding = false;
        _sequence.Show();
    }

    public void Dispose()
    {
        foreach (var impl in _impls) impl.Dispose();
        _closeListener.EventPointerDown -= OnCloseTouched;
        _sequence.Close();
    }

    protected override void OnCreated()
    {
        _sequence.Create();
        foreach (var impl in _impls) impl.Create(this);
    }

    private void OnCloseTouched(PointerRecord pointer)
    {
        if (_isHiding) Return();
        else Hide();
    }
}

/// <summary>A part of the bubble's content, such as a text or rewards.</summary>
public abstract class InfoUiBubbleImpl : OwnedPart<InfoUiBubble>
{
    public InfoUiBubble View => Owner;

    /// <summary>Fills this part for the widget that is explained.</summary>
    public virtual void Setup(Component owner) { }
}

/// <summary>A thing on the screen that a speech bubble can explain in words.</summary>
public interface ITextInfoBubble
{
    /// <summary>The key of the text.</summary>
    string InfoBubbleText { get; }
}

/// <summary>The text of a bubble that explains a part of the interface.</summary>
public sealed class TextInfoUiBubbleImpl : InfoUiBubbleImpl
{
    [Authored] private TextUniversal _text = null!;

    public override void Setup(Component owner)
    {
        if (owner is ITextInfoBubble { InfoBubbleText: var words }) _text.SetText(words, true);
    }
}

/// <summary>A thing on the screen whose rewards a speech bubble can show.</summary>
public interface IRewardInfoBubble
{
    IReadOnlyList<CommonRewardEntity> InfoUiRewards { get; }
}

/// <summary>Shows the rewards of the explained widget in a bubble.</summary>
public sealed class RewardsInfoUiBubbleImpl : InfoUiBubbleImpl, ICanvasVisual, IPlacement
{
    /// <summary>What the statistics call the place of the rewards.</summary>
    [Authored] private string _analyticsPlacement = "";

    /// <summary>The look in which the bubble shows the rewards.</summary>
    [Authored] private string _rewardsTag = RewardUiElementTag.InfoBubble;

    [Authored] private SceneObject _rewardsRoot = null!;

    private readonly List<RewardView> _rewards = [];

    public CanvasVisualAnalyticsData CanvasAnalyticsData => new(_analyticsPlacement, AnalyticsKeys.Ui.ClickOpenReason);

    public Component CanvasBehaviour => View;

    public string Placement
    {
        get => _analyticsPlacement;
        set { }
    }

    public override void Setup(Component owner)
    {
        if (owner is IRewardInfoBubble { InfoUiRewards: { } rewards })
            ResourceUtils.CreateUiElements(_rewards, rewards, _rewardsRoot, _rewardsTag, this);
    }

    protected override void DisposeImpl() => ResourceUtils.DisposeUiElements(_rewards);
}
