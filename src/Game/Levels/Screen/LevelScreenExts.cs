using Farmstead.Core;
using Farmstead.Ui;

namespace Farmstead.Levels;

/// <summary>The button that leads from a place outside the farm's own levels back to the farm.</summary>
public sealed class BackToMainLevelScreenExt : LevelScreenExt
{
    [Authored] private Button _backButton = null!;

    protected override void InitializeImpl() => this.Hear(_backButton, LocalGameManager.Instance.BackToMainLevel);
}

/// <summary>Tells other parts of the level's screen which button leads to other levels.</summary>
public sealed class LocationButtonLevelScreenExt : LevelScreenExt
{
    [Authored] public ButtonBase LocationButton { get; private set; } = null!;
}

/// <summary>
/// An extension of the screen that works with a certain extension of the level, for as long as the level has it and the screen
/// is shown.
/// </summary>
public abstract class LevelExtLevelScreenExt<T> : LevelScreenExt where T : CommonLevelExt
{
    public T? LevelExt { get; private set; }

    protected override void InitializeImpl()
    {
        if (MainScreen.ShowData is not LevelScreenShowInfo { Level.Exts: { } exts }) return;
        exts.OnExtAddedEvent += TryBind;
        exts.OnExtRemovedEvent += TryUnbind;
        this.AtEnd(() =>
        {
            exts.OnExtAddedEvent -= TryBind;
            exts.OnExtRemovedEvent -= TryUnbind;
        });
        if (exts.GetExt<T>() is { } ext) TryBind(ext);
    }

    protected override void DisposeImpl() => Unbind();

    protected virtual void InitLevelExtImpl() { }

    protected virtual void DisposeLevelExtImpl() { }

    private void TryBind(CommonLevelExt ext)
    {
        if (LevelExt is not null || ext is not T found) return;
        LevelExt = found;
        InitLevelExtImpl();
    }

    private void TryUnbind(CommonLevelExt ext)
    {
        if (ext is T) Unbind();
    }

    private void Unbind()
    {
        if (LevelExt is null) return;
        DisposeLevelExtImpl();
        LevelExt = null;
    }
}
