namespace Farmstead.Levels;

/// <summary>A thing in the level that answers a tap.</summary>
public interface IClickComponent
{
    void ProcessInputClick();
}

/// <summary>A thing in the level that also feels the finger which lies on it, whatever becomes of the press.</summary>
public interface IPressComponent
{
    void ButtonDown();

    void ButtonUp();
}
