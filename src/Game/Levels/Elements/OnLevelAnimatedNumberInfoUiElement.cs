using Farmstead.Ui;

namespace Farmstead.Levels;

/// <summary>A number over the level, which goes with it.</summary>
public class OnLevelAnimatedNumberInfoUiElement : AnimatedNumberInfoUiElement
{
    private CommonLevel? _level;

    public override void Dispose()
    {
        Leave();
        base.Dispose();
    }

    protected override void InitializeImpl()
    {
        // Its last play may have been cut short by a new one.
        Leave();
        _level = LevelsManager.Instance.GetCurrentLevel<CommonLevel>();
        if (_level is not null) _level.OnLevelDisposed += Dispose;
    }

    private void Leave()
    {
        if (_level is not null) _level.OnLevelDisposed -= Dispose;
        _level = null;
    }
}
