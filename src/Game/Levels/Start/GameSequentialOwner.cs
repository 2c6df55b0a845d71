using Farmstead.Start;

namespace Farmstead.Levels;

/// <summary>Puts steps into the queue of things that the player is shown one after another on the farm.</summary>
public sealed class GameSequentialOwner : CommonSequentialOwner
{
    public override ISequentialLauncher GetSequentialLauncher => LocalGameManager.Instance.GameSequential;
}
