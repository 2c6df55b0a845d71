using Farmstead.Core;
using Farmstead.Ui;

namespace Farmstead.Levels;

/// <summary>A locked button of the main screen. The bubble that says why goes at the next touch of anything.</summary>
public sealed class LocalConditionAnimatedUiButton : ConditionAnimatedUiButton
{
    /// <summary>
    /// The level's screen: a touch anywhere on it hides the button's bubble. Left out, it is the screen on which the button is.
    /// </summary>
    [Authored] private LevelScreen? _levelScreen;

    public override void Create()
    {
        base.Create();
        _levelScreen ??= Object.GetAbove<LevelScreen>();
    }

    public override void Show()
    {
        base.Show();
        if (_levelScreen is not { } screen) return;
        screen.OnAnyUiDownEvent += StartHide;
        this.AtEnd(() => screen.OnAnyUiDownEvent -= StartHide);
    }
}
