using Farmstead.Ui;

namespace Farmstead.Skins;

/// <summary>
/// The bar of a piece of clothing that is earned step by step: buttons that wait for the bar appear when it has filled.
/// </summary>
public sealed class AnimatedSkinProgressControlElement : ScreenControlElementBase
{
    [Authored] private OneProgressSkinUiController _skinUiController = null!;

    protected override bool CanShown => base.CanShown && !_skinUiController.IsFilling;

    public override void Show()
    {
        _skinUiController.OnCompleteFilling += TryInvokeShowEvent;
        base.Show();
    }

    public override void Hide()
    {
        _skinUiController.OnCompleteFilling -= TryInvokeShowEvent;
        base.Hide();
    }
}
