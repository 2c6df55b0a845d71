namespace Farmstead.Levels;

/// <summary>Answers a tap into the level.</summary>
public interface IClickComponent
{
    void ProcessInputClick();
}

/// <summary>Also feels the finger that lies on it, whatever becomes of the press.</summary>
public interface IPressComponent
{
    void ButtonDown();

    void ButtonUp();
}
