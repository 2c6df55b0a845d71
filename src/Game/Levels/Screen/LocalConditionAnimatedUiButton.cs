using Farmstead.Core;
using Farmstead.Ui;

namespace Farmstead.Levels;

/// <summary>A locked button of the main screen. The bubble that says why goes at the next touch of anything.</summary>
public sealed class LocalConditionAnimatedUiButton : ConditionAnimatedUiButton
{
    /// <summary>The level's screen that the button looks at; left out, the one around it.</summary>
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
