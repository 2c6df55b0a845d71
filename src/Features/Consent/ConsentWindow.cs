using Farmstead.Core;
using Farmstead.Life;
using Farmstead.Ui;

namespace Farmstead.Consent;

/// <summary>
/// A window that asks the player for consent to one thing. It stands on its own above everything else: the first start asks
/// before there is any screen.
/// </summary>
public abstract class ConsentWindow : ScreenBase
{
    private readonly Signal<bool> _answer = new();

    /// <summary>
    /// Asks the player for consent and ends with the answer. There is none when the game is closed instead, and nothing goes on
    /// without it.
    /// </summary>
    public Task Ask()
    {
        // No statistics about the player are sent before they have answered.
        CanSendAnalytics = false;
        // Nobody has a name of their own before the first start.
        if (Texts.Player.Length == 0) Texts.Player = GameContainer.Instance.TextsSettings?.PlayerDefaultNameTranslate ?? "";
        Create();
        Show(new ScreenShowInfo());
        return _answer.Task;
    }

    /// <summary>Closes the window that asks for consent: whoever waits for the answer goes on.</summary>
    public void Close() => Answer();

    protected void Answer()
    {
        _answer.Set(true);
        Hide();
    }

    protected override void ShowImpl()
    {
        if (ScreensManager.Instance.Exts.GetExt<AndroidBack_ScreenManagerExt>() is not { } backKey) return;
        backKey.OnBackButtonDown += CloseDocument;
        this.AtEnd(() => backKey.OnBackButtonDown -= CloseDocument);

        void CloseDocument()
        {
            if (Object.GetFirstBelow<INativeBackView>() is not { } document) return;
            backKey.IsBackIntercept = true;
            document.NativeBackClicked();
        }
    }

    protected override void HideFinishImpl() => Object.Destroy();
}
