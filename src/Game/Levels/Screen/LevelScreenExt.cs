using Farmstead.Core;

namespace Farmstead.Levels;

/// <summary>What a feature adds to the main screen.</summary>
public abstract class LevelScreenExt : OwnedPart<LevelScreen>
{
    public LevelScreen MainScreen => Owner;
}
