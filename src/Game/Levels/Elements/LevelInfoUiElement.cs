using Farmstead.Ui;

namespace Farmstead.Levels;

/// <summary>How a level is shown: as one that the player knows, or as one that is still to come.</summary>
public enum LevelInfoType
{
    Default = 0,
    Next = 1,
}

/// <summary>Shows a level's picture and name.</summary>
public sealed class LevelInfoUiElement : Component
{
    [Authored] private Image _levelIcon = null!;
    [Authored] private TextUniversal _levelName = null!;

    public void Initialize(CommonLevelInfo levelInfo, LevelInfoType type)
    {
        if (levelInfo.GetInfoImpl<LocalLevelInfoImpl>() is not { } info) return;
        _levelIcon.Sprite = type == LevelInfoType.Next ? info.DisabledIcon : info.Icon;
        _levelName.SetText(info.Name, true);
    }
}
