namespace Farmstead.Levels;

/// <summary>The ground of the level: a tap on it closes what is open over the level.</summary>
public sealed class LevelLocation : LevelControllerMB, IClickComponent
{
    public Transform? Answering => null;

    public void ProcessInputClick() => Level.LevelPopupController.CloseCurrent(null, true);
}
