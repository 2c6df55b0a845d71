namespace Farmstead.Skins;

/// <summary>Whether the player has a piece of clothing, and wears it.</summary>
public enum SkinState
{
    Locked = 0,

    /// <summary>The player has the piece of clothing and wears something else.</summary>
    Unlocked = 1,
    Used = 2,
}
