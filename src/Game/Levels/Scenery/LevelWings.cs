namespace Farmstead.Levels;

/// <summary>What lies to both sides of a place. It is only there while the window shows any of it.</summary>
public sealed class LevelWings : Component
{
    private bool? _isShown;

    protected override void OnCreated()
    {
        base.OnCreated();
        Refresh();
    }

    protected override void OnUpdate()
    {
        base.OnUpdate();
        Refresh();
    }

    private void Refresh()
    {
        var isShown = Screen.Beside > 0;
        if (isShown == _isShown) return;
        _isShown = isShown;
        foreach (var part in Object.Children) part.Active = isShown;
    }
}
