namespace Farmstead.Levels;

/// <summary>Answers a tap into the level.</summary>
public interface IClickComponent
{
    void ProcessInputClick();
}
