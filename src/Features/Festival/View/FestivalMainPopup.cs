using Farmstead.Levels;
using Farmstead.Ui;

namespace Farmstead.Festival;

/// <summary>The window in which festivals are started.</summary>
public sealed class FestivalMainPopup : PopupBase
{
    [Authored] public FestivalMainView FestivalMainView { get; private set; } = null!;
    [Authored] public CustomScrollRect Scroll { get; private set; } = null!;
}

/// <summary>The window that tells how festivals work.</summary>
public sealed class HowToPlayPopup : PopupBase;

/// <summary>The part of the main screen that says where festivals are on it.</summary>
public sealed class FestivalLevelScreenExt : LevelScreenExt
{
    [Authored] public Button FestivalButton { get; private set; } = null!;
    /// <summary>The view of the festivals that run.</summary>
    [Authored] public FestivalMainView FestivalMainView { get; private set; } = null!;
}
