namespace Farmstead.Levels;

/// <summary>An element that stands at one end of a location's row of levels.</summary>
public class CommonLocationUiSideElement : Component
{
    public Rectangle Rect => Rectangle;

    public virtual void Initialize(CommonLocationInfo location) { }
}

/// <summary>Shows the picture of a location at one end of its row of levels.</summary>
public sealed class CommonLocationImageUiElement : CommonLocationUiSideElement
{
    [Authored(Own = true)] private Image _locationImage = null!;

    public override void Initialize(CommonLocationInfo location) => _locationImage.Sprite = location.LocationSprite;
}

/// <summary>Shows the number of the level.</summary>
public sealed class CommonLocationUiSideLevelNumber : CommonLocationUiSideElement
{
    [Authored] private LevelNumberUiElementBase _levelNumberElement = null!;

    public override void Initialize(CommonLocationInfo location) => _levelNumberElement.Show();
}
