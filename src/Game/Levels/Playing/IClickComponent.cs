namespace Farmstead.Levels;

/// <summary>Answers a tap into the level.</summary>
public interface IClickComponent
{
    void ProcessInputClick();
}

/// <summary>A thing that also feels the finger which lies on it, whatever becomes of the press.</summary>
public interface IPressComponent
{
    void ButtonDown();

    void ButtonUp();
}
