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

/// <summary>
/// The mark of a level in its location's row, which shows by colours and pictures what kind of level it is, and whether the
/// player has been there.
/// </summary>
public sealed class CommonLocationProgressUiElement : CommonLocationProgressUiElementBase
{
    /// <summary>How the marks in a row of levels look for each kind of level; other kinds have no look of their own.</summary>
    [Authored] private List<ElementLevelInfo> _levelInfos = [];

    /// <summary>How a level's mark looks before, while and after the player is there.</summary>
    [Authored] private List<ElementProgressInfo> _progressInfos = [];

    /// <summary>The object around a level's picture. It is on only for those kinds of levels that have a picture.</summary>
    [Authored] private SceneObject? _levelImageRoot;

    [Authored] private Image? _levelImage;
    [Authored] private Image _mainImage = null!;

    /// <summary>The animator of the level's picture, which runs at the current level.</summary>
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

    /// <summary>How levels of one type, such as boss levels, look in the row of the location's levels.</summary>
    [Authored]
    public sealed class ElementLevelInfo
    {
        /// <summary>
        /// The type of the levels that have this look in the row of a location's levels: Normal, Bonus or Boss.
        /// </summary>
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

        /// <summary>The picture of a level's mark in this state; left out, the picture stays as it is.</summary>
        public Sprite? Image { get; set; }

        /// <summary>
        /// The objects in a level's mark that are on only while the level is in this state, such as finished.
        /// </summary>
        public List<SceneObject> EnabledObjects { get; set; } = [];

        /// <summary>
        /// The height that a state, such as finished, adds to a level's picture in the row of levels, besides what the level's
        /// type adds.
        /// </summary>
        [Authored(Signed = true)] public float AdditionalHeight { get; set; }

        /// <summary>
        /// How far a level's picture is lifted in the row of levels while the level is in this state, such as finished.
        /// </summary>
        [Authored(Signed = true)] public float AncoredHeightOffset { get; set; }
    }
}
