namespace Farmstead.Levels;

/// <summary>The scenery on both sides of a level. It is only there while the window shows any of it.</summary>
public sealed class LevelWings : Component
{
    /// <summary>How far from the middle of the level the scenery at its sides begins, in units of the level.</summary>
    [Authored(Signed = true)] private float _from = 5.4f;

    private bool? _isShown;

    protected override void OnCreated() => Refresh();

    protected override void OnUpdate() => Refresh();

    private void Refresh()
    {
        var isShown = Screen.Seen.Width / 2 > _from * ScreenMetrics.UnitsPerLevelUnit;
        if (isShown == _isShown) return;
        _isShown = isShown;
        foreach (var part in Object.Children) part.Active = isShown;
    }
}
