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

/// <summary>Tells how festivals work.</summary>
public sealed class HowToPlayPopup : PopupBase;

/// <summary>Tells where on the main screen festivals are.</summary>
public sealed class FestivalLevelScreenExt : LevelScreenExt
{
    [Authored] private Button _festivalButton = null!;
    [Authored] private FestivalMainView _festivalMainView = null!;

    public Button FestivalButton => _festivalButton;

    /// <summary>Shows the festivals that run.</summary>
    public FestivalMainView FestivalMainView => _festivalMainView;
}
