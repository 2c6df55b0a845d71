using Farmstead.Core;
using Farmstead.Rewards;
using Farmstead.Ui;

namespace Farmstead.Levels;

/// <summary>A speech bubble for any place on the screen. Whoever opens it fills in what it says.</summary>
public sealed class UniversalInfoBubble : Component
{
    /// <summary>What is put to the wanted place; left out, the bubble's own one.</summary>
    [Authored(Own = true)] public Rectangle Root { get; private set; } = null!;

    /// <summary>Plays when the bubble comes and goes.</summary>
    [Authored] private DynamicShowHideUiElementsSequence _sequence = new();

    /// <summary>What stands in the bubble.</summary>
    [Authored] private List<UniversalInfoBubbleExt> _exts1 = [];

    /// <summary>Keeps the content on the screen when the bubble stands near a side.</summary>
    [Authored] private bool _canMoveContent;

    /// <summary>The part that moves sideways when the bubble would leave the screen.</summary>
    [Authored] private Rectangle? _contentRoot;

    /// <summary>How far the bubble stays away from the sides of the screen.</summary>
    [Authored(Signed = true)] private float _contentBorderOffset;

    /// <summary>
    /// Moves the bubble by so many times the size of the thing that it speaks of: [0, 0.5] puts it on the upper edge.
    /// </summary>
    [Authored] private Vector2 _positionSizeMult;

    /// <summary>Moves the bubble by so many further units.</summary>
    [Authored] private Vector2 _positionOffset;

    /// <summary>What a bubble above its thing leaves free at the upper edge of the screen: the purse.</summary>
    [Authored] private float _upperBorder;

    /// <summary>Whether the bubble goes to the other side of a thing that lies right of the middle.</summary>
    [Authored] private bool _isTowardsMiddle;

    /// <summary>Seconds after which the bubble goes by itself; 0: a touch has to end it.</summary>
    [Authored] public float SecondsToStay { get; private set; }

    private Vector2 _startContentPosition;

    /// <summary>Raised when the bubble has gone.</summary>
    public event Action<UniversalInfoBubble>? OnHidden;

    public ExtController<UniversalInfoBubbleExt> Exts { get; private set; } = null!;

    public ICanvasVisual? CanvasVisual { get; private set; }

    /// <summary>The template that the bubble was made from; none while it is not shown.</summary>
    public UniversalInfoBubble? SourcePrefab { get; private set; }

    public void Initialize(UniversalInfoBubble sourcePrefab, ICanvasVisual visualRoot)
    {
        (SourcePrefab, CanvasVisual) = (sourcePrefab, visualRoot);
        _sequence.Show();
        Exts.Initialize();
        if (!_canMoveContent || _contentRoot is null) return;
        _contentRoot.AnchoredPosition = _startContentPosition;
        ComponentUtils.MoveFromBoundsX(_contentRoot, Root, _contentBorderOffset);
    }

    /// <summary>Where the bubble stands for a thing at a position of the screen, seen from the middle of the screen.</summary>
    public Vector2 FindPlace(Vector2 position, Vector2 size)
    {
        var way = size * _positionSizeMult + _positionOffset;
        if (_isTowardsMiddle && position.X > 0) way.X = -way.X;
        // Above what stands at the upper edge there is no room, nor below what stands at the lower one.
        var reach = Math.Abs(position.Y + way.Y) + Root.Size.Y / 2 + (way.Y > 0 && position.Y > 0 ? _upperBorder : 0);
        if (reach > Screen.Size.Y / 2) way.Y = -way.Y;
        return position + way;
    }

    public void Hide() => _sequence.Hide(() => OnHidden?.Invoke(this));

    public void Dispose()
    {
        Exts.Dispose();
        _sequence.Close();
        (SourcePrefab, CanvasVisual) = (null, null);
    }

    protected override void OnCreated()
    {
        _sequence.Create();
        if (_contentRoot is not null) _startContentPosition = _contentRoot.AnchoredPosition;
        Exts = ExtController.Of<UniversalInfoBubbleExt, UniversalInfoBubble>(this);
        Exts.AddExts(_exts1);
        Exts.Create();
    }
}

/// <summary>A part of what stands in a speech bubble.</summary>
public abstract class UniversalInfoBubbleExt : OwnedPart<UniversalInfoBubble>
{
    public UniversalInfoBubble Bubble => Owner;
}

/// <summary>Fills a speech bubble with words.</summary>
public sealed class TextualUniversalInfoBubbleExt : UniversalInfoBubbleExt
{
    [Authored] public TextUniversal Text { get; private set; } = null!;
}

/// <summary>Fills a speech bubble with rewards.</summary>
public sealed class RewardsUniversalInfoBubbleExt : UniversalInfoBubbleExt
{
    /// <summary>The look in which they are shown.</summary>
    [Authored] private string _rewardsTag = RewardUiElementTag.InfoBubble;

    [Authored] private SceneObject _rewardsRoot = null!;

    /// <summary>Makes the bubble as large as what it shows.</summary>
    [Authored] private CustomContentSizeFitter? _customContentSizeFitter;

    private readonly List<RewardView> _rewards = [];

    public void Setup(IReadOnlyList<CommonRewardEntity> rewards, ICanvasVisual visualRoot)
    {
        ResourceUtils.DisposeUiElements(_rewards);
        ResourceUtils.CreateUiElements(_rewards, rewards, _rewardsRoot, _rewardsTag, visualRoot);
        _customContentSizeFitter?.ForceRefresh();
    }

    protected override void DisposeImpl() => ResourceUtils.DisposeUiElements(_rewards);
}

/// <summary>Fills a bubble with kinds of rewards, without how many of each.</summary>
public sealed class ResUniversalInfoBubbleExt : UniversalInfoBubbleExt
{
    /// <summary>The template for each reward.</summary>
    [Authored] private RewardView _resourcePrefab = null!;

    [Authored] private SceneObject _root = null!;

    private readonly List<RewardView> _views = [];

    public void Setup(IEnumerable<RewardSO> resources, ICanvasVisual visualRoot)
    {
        ResourceUtils.DisposeUiElements(_views);
        foreach (var resource in resources)
        {
            var view = PoolUtils.GetFromPool(_resourcePrefab, _root);
            view.Object.MoveToFront();
            view.Initialize(new CommonRewardEntity(resource, 0), visualRoot, null);
            _views.Add(view);
        }
    }

    protected override void DisposeImpl() => ResourceUtils.DisposeUiElements(_views);
}

/// <summary>Fills a bubble with rewards, each as its spawner shows it.</summary>
public sealed class RewardsSpawnerUniversalInfoBubbleExt : UniversalInfoBubbleExt
{
    [Authored] private RewardSpawner _rewardsSpawner = null!;

    public void Setup(IReadOnlyList<CommonRewardEntity> rewards, ICanvasVisual visualRoot)
    {
        DisposeRewards();
        _rewardsSpawner.Spawn(rewards, visualRoot);
    }

    public void DisposeRewards() => _rewardsSpawner.DeSpawn();

    protected override void DisposeImpl() => DisposeRewards();
}
