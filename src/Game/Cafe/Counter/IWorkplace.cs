namespace Farmstead.Cafe;

/// <summary>A part of the level that gives staff their work: somebody takes orders there, cooks or carries.</summary>
public interface IWorkplace
{
    LevelCharactersContainer Workers { get; }

    /// <summary>Whether work waits there only because nobody of the staff is free.</summary>
    bool LacksHands { get; }
}
