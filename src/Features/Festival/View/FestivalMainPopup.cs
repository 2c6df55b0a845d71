using Farmstead.Levels;
using Farmstead.Ui;

namespace Farmstead.Festival;

/// <summary>The window in which festivals are started.</summary>
public sealed class FestivalMainPopup : PopupBase
{
    [Authored] private FestivalMainView _festivalMainView = null!;
    [Authored] private CustomScrollRect _scroll = null!;

    public FestivalMainView FestivalMainView => _festivalMainView;

    public CustomScrollRect Scroll => _scroll;
}

/// <summary>The window that tells how festivals work.</summary>
public sealed class HowToPlayPopup : PopupBase;

/// <summary>The part of the main screen that says where festivals are on it.</summary>
public sealed class FestivalLevelScreenExt : LevelScreenExt
{
    [Authored] private Button _festivalButton = null!;
    [Authored] private FestivalMainView _festivalMainView = null!;

    public Button FestivalButton => _festivalButton;

    /// <summary>The view of the festivals that run.</summary>
    public FestivalMainView FestivalMainView => _festivalMainView;
}
