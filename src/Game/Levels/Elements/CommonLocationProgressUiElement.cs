namespace Farmstead.Levels;

/// <summary>The mark of a level in the row of its location.</summary>
public abstract class CommonLocationProgressUiElementBase : Component
{
    public enum ProgressType
    {
        Current = 0,
        Completed = 1,
        Disabled = 2,
    }

    /// <param name="index">The level's place within the location.</param>
    public virtual void Initialize(CommonLevelInfo level, int index) { }
}

/// <summary>Shows by colours and pictures what kind of level it is, and whether the player has been there.</summary>
public sealed class CommonLocationProgressUiElement : CommonLocationProgressUiElementBase
{
    /// <summary>How each kind of level looks; other kinds have no look of their own.</summary>
    [Authored] private List<ElementLevelInfo> _levelInfos = [];

    /// <summary>How the mark looks before, while and after the player is there.</summary>
    [Authored] private List<ElementProgressInfo> _progressInfos = [];

    /// <summary>The object around the picture, on only for kinds of levels that have one.</summary>
    [Authored] private SceneObject? _levelImageRoot;

    [Authored] private Image? _levelImage;
    [Authored] private Image _mainImage = null!;

    /// <summary>Runs at the current level.</summary>
    [Authored] private Animator? _mainImageAnimator;

    public override void Initialize(CommonLevelInfo level, int index)
    {
        var current = LevelsManager.Instance.Provider.Save.CurrentLocationLevelIndex;
        var type = index == current ? ProgressType.Current : index < current ? ProgressType.Completed : ProgressType.Disabled;
        var kind = _levelInfos.Find(info => info.LevelType == level.Type);
        var progress = _progressInfos.Find(info => info.ProgressType == type) ?? new ElementProgressInfo();

        _levelImageRoot?.Active = kind?.LevelImageSprite is not null;
        _levelImage?.Sprite = kind?.LevelImageSprite;
        _mainImage.Color = progress.ImageColor;
        if (progress.Image is not null) _mainImage.Sprite = progress.Image;
        _mainImageAnimator?.Enabled = type == ProgressType.Current;
        foreach (var other in _progressInfos.SelectMany(static info => info.EnabledObjects)) other.Active = false;
        foreach (var own in progress.EnabledObjects) own.Active = true;

        var rectangle = _mainImage.Rectangle;
        rectangle.AnchoredPosition = rectangle.AnchoredPosition with { Y = progress.AncoredHeightOffset };
        rectangle.SetSize(rectangle.Size with { Y = (kind?.AdditionalHeight ?? 0) + progress.AdditionalHeight });
    }

    /// <summary>How levels of one type look.</summary>
    [Authored]
    public sealed class ElementLevelInfo
    {
        /// <summary>Normal, Bonus or Boss.</summary>
        public string LevelType { get; set; } = LevelTypes.Normal;

        public Sprite? LevelImageSprite { get; set; }

        [Authored(Signed = true)] public float AdditionalHeight { get; set; }
    }

    /// <summary>How a level looks before, while and after the player is there.</summary>
    [Authored]
    public sealed class ElementProgressInfo
    {
        public ProgressType ProgressType { get; set; }

        public Color ImageColor { get; set; } = Color.White;

        /// <summary>The picture in this state; left out, it stays as it is.</summary>
        public Sprite? Image { get; set; }

        /// <summary>Objects that are on only in this state.</summary>
        public List<SceneObject> EnabledObjects { get; set; } = [];

        /// <summary>Added to the height of the picture, besides what the type adds.</summary>
        [Authored(Signed = true)] public float AdditionalHeight { get; set; }

        /// <summary>How far the picture is lifted.</summary>
        [Authored(Signed = true)] public float AncoredHeightOffset { get; set; }
    }
}
