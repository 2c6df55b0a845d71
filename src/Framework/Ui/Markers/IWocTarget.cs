namespace Farmstead.Ui;

/// <summary>Something in the level that the player's attention is drawn to by a mark on the screen.</summary>
public interface IWocTarget
{
    Vector3 WorldObjectPosition { get; }
}

/// <summary>Knows which things of one kind are marked.</summary>
public interface IWocConnector
{
    void AddTarget(IWocTarget target);

    void RemoveTarget(IWocTarget target);
}
