using Farmstead.Ui;

namespace Farmstead.Levels;

/// <summary>A number that appears over the level, and goes with the level.</summary>
public class OnLevelAnimatedNumberInfoUiElement : AnimatedNumberInfoUiElement
{
    private CommonLevel? _level;
    private double _shownAt;

    /// <summary>For how many seconds the number has been seen.</summary>
    public float Age => (float)(Clock.Time - _shownAt);

    public override void Dispose()
    {
        Leave();
        base.Dispose();
    }

    protected override void InitializeImpl()
    {
        _shownAt = Clock.Time;
        // The number over the level may still listen to an earlier level, if a new play has cut its showing there short.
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
