using Farmstead.Core;
using Farmstead.Ui;

namespace Farmstead.Levels;

/// <summary>The way to the next level. It draws attention to itself when the player may go and can pay.</summary>
public sealed class TransferLevelButton : LevelGameUiButton
{
    /// <summary>Shows the number of the current level.</summary>
    [Authored] private TextUniversal? _levelNameText;

    /// <summary>On when the player may go.</summary>
    [Authored] private SwitchableUiElementBase? _canChangeSwitcher;

    /// <summary>Plays as long as the player may go.</summary>
    [Authored] private DynamicUiElementsSequence? _canChangeAnimation;

    public override void Create()
    {
        base.Create();
        _canChangeAnimation?.Create();
    }

    protected override void InitializeImpl()
    {
        base.InitializeImpl();
        var level = Info!.Level;
        this.Follow(level.ChangeLocationReady, Refresh);
        _levelNameText?.SetText(level.LocalImpl?.LevelNumberText ?? "", true);
    }

    protected override void DisposeImpl()
    {
        base.DisposeImpl();
        _canChangeAnimation?.Close();
    }

    protected override void Click()
    {
        base.Click();
        LocationTransferManager.OpenWindow();
    }

    private void Refresh(bool canChange)
    {
        SetIndicatorValue(canChange);
        _canChangeSwitcher?.SwitchActivity(canChange);
        if (canChange) _canChangeAnimation?.AnimateShow();
        else _canChangeAnimation?.Close();
    }
}
