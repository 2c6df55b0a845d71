using Farmstead.Ui;

namespace Farmstead.Levels;

/// <summary>A button of the main screen, which knows the level while it is shown there. Elsewhere it is just a button.</summary>
public abstract class LevelGameUiButton : IndicatorUiButton
{
    protected LevelScreenShowInfo? Info { get; private set; }

    public override void Show()
    {
        base.Show();
        if (VisualRoot.ShowData is not LevelScreenShowInfo info) return;
        Info = info;
        InitializeImpl();
    }

    public override void Hide()
    {
        base.Hide();
        if (Info is null) return;
        DisposeImpl();
        Info = null;
    }

    protected virtual void InitializeImpl() { }

    protected virtual void DisposeImpl() { }
}
