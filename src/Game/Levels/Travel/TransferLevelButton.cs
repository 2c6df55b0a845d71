using Farmstead.Core;
using Farmstead.Ui;

namespace Farmstead.Levels;

/// <summary>The button to the next level. It draws attention to itself when the player may go and can pay.</summary>
public sealed class TransferLevelButton : LevelGameUiButton
{
    /// <summary>Shows the number of the current level.</summary>
    [Authored] private TextUniversal? _levelNameText;

    /// <summary>What the button shows when the player may go.</summary>
    [Authored] private SwitchableUiElementBase? _canChangeSwitcher;

    /// <summary>Plays as long as the player may go to the next level.</summary>
    [Authored] private DynamicUiElementsSequence? _canChangeAnimation;

    /// <summary>
    /// The words for a player who has not travelled for a while. Left out, the button reminds nobody.
    /// </summary>
    [Authored(Text = true, Optional = true)] private string _reminder = "";

    /// <summary>Seconds until the button draws attention to itself.</summary>
    [Authored] private float _patience = 60;

    private Tween? _waiting;

    /// <summary>The shown reminder to travel; none before it was said.</summary>
    private TextualToastInfo? _said;

    public override void Create() => _canChangeAnimation?.Create();

    protected override void InitializeImpl()
    {
        var level = Info!.Level;
        this.Follow(level.ChangeLocationReady, Refresh);
        _levelNameText?.SetText(level.LocalImpl?.LevelNumberText ?? "", true);
    }

    protected override void DisposeImpl()
    {
        StopWaiting();
        _canChangeAnimation?.Close();
    }

    protected override void Click() => LocationTransferManager.OpenWindow();

    private void Refresh(bool canChange)
    {
        SetIndicatorValue(canChange);
        _canChangeSwitcher?.SwitchActivity(canChange);
        if (canChange) _canChangeAnimation?.AnimateShow();
        else _canChangeAnimation?.Close();
        StopWaiting();
        if (canChange && _reminder.Length > 0) _waiting = Tween.Wait(_patience, Remind);
    }

    private void StopWaiting()
    {
        _waiting?.Kill();
        _waiting = null;
        // The reminder to travel on is about this location only, so it is taken back.
        if (_said is not null) ToastManager.Instance.TakeBack(_said);
        _said = null;
    }

    private void Remind()
    {
        _said = new TextualToastInfo { Text = _reminder, DelayToHide = 3, WaitsForCalm = true };
        ToastManager.Instance.ShowToast(_said);
    }
}
