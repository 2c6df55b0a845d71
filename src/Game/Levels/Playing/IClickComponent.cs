namespace Farmstead.Levels;

/// <summary>A thing in the level that answers a tap.</summary>
public interface IClickComponent
{
    void ProcessInputClick();
}
