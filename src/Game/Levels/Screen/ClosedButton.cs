using Farmstead.Effects;
using Farmstead.Ui;

namespace Farmstead.Levels;

/// <summary>
/// A button that answers a press with words only: what it is about, or where the feature opens that will have its button here.
/// A second press lets the words go.
/// </summary>
public class ClosedButton : ButtonBase
{
    /// <summary>What is heard and felt when the player presses a button that is still closed.</summary>
    [Authored] private GameImpactInfo _refusal = new();

    /// <summary>The bubble that bears the closed button's words.</summary>
    [Authored] private UniversalInfoBubble? _bubble;

    /// <summary>The words that name the place in which the feature opens.</summary>
    [Authored(Text = true, Optional = true)] public string Words { get; set; } = "";

    protected override void Click()
    {
        _refusal.Impact();
        // In an unfolded menu, the bubble of the closed button would cover the neighbouring buttons.
        var beside = Object.GetAbove<FoldedButtons>()?.Paper ?? Rectangle;
        if (_bubble is not null)
            ScreensManager.Instance.Exts.GetExt<ScreensInfoBubbleController>()?.SwitchText(_bubble, Rectangle, beside, Words);
    }
}
