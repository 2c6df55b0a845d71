using Farmstead.Ui;

namespace Farmstead.Consent;

/// <summary>
/// A window that asks one thing. It stands on its own above everything else: the first start asks before there is any manager of
/// screens.
/// </summary>
public abstract class ConsentWindow : ScreenBase
{
    private readonly Signal<bool> _answer = new();

    /// <summary>Ends with the answer. There is none when the game is closed instead, and nothing goes on without it.</summary>
    public Task Ask()
    {
        // Nobody may count the player yet.
        CanSendAnalytics = false;
        Create();
        Show(new ScreenShowInfo());
        return _answer.Task;
    }

    /// <summary>Whoever waits for the answer goes on.</summary>
    public void Close() => Answer();

    protected void Answer()
    {
        _answer.Set(true);
        Hide();
    }

    /// <summary>Brings the back key to an open document, as there is no manager of screens yet that would.</summary>
    protected override void OnUpdate()
    {
        if (Input.WentDown(Key.Back)) Object.GetFirstBelow<INativeBackView>()?.NativeBackClicked();
    }

    protected override void HideFinishImpl()
    {
        base.HideFinishImpl();
        Object.Destroy();
    }
}
