namespace Farmstead.Levels;

/// <summary>Teaches the player what is new in a level. There is nothing to teach yet.</summary>
public sealed class CommonTutorialController : Component
{
    public void PreInitialize(TutorialData data) { }

    public void Initialize(TutorialData data) { }

    public void DisposeTutorial() { }
}

/// <summary>What tutorials know of the level.</summary>
public sealed record TutorialData(Level Level);
