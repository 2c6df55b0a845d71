namespace Farmstead.Ui;

/// <summary>A request to show a screen or popup. Every showing gets a new one.</summary>
public class CanvasVisualShowInfo
{
    public bool ShouldShowWithAnimation { get; set; } = true;

    /// <summary>Called once when the window is on the screen, though its animation may still run.</summary>
    public Action? VisualShownCallback { get; set; }

    /// <summary>Why the window opens, for the statistics.</summary>
    public string OpenReason { get; set; } = "click";
}

/// <summary>A request to show a popup; popups that need data derive from it.</summary>
public class PopupShowInfo : CanvasVisualShowInfo;

/// <summary>A request to make a screen the current one.</summary>
public class ScreenShowInfo : CanvasVisualShowInfo
{
    /// <summary>How the old screen disappears when a new one replaces it.</summary>
    public ScreenBaseHideInfo HideExistedScreenInfo { get; set; } = ScreenBaseHideInfo.Force;
}

/// <summary>A request to hide a screen or popup.</summary>
public class ScreenBaseHideInfo
{
    public static ScreenBaseHideInfo Default => new();

    /// <summary>Hides a window at once, without animation.</summary>
    public static ScreenBaseHideInfo Force => new() { ShouldHideWithAnimation = false };

    /// <summary>The window was just made and never shown: nobody needs to hear of its hide.</summary>
    public bool IsCreationHide { get; set; }

    public bool ShouldHideWithAnimation { get; set; } = true;

    /// <summary>
    /// Whether hiding the window ends the block that features put on the whole interface while they wait for the window to go.
    /// </summary>
    public bool ShouldUnBlockUiOnHide { get; set; } = true;
}
