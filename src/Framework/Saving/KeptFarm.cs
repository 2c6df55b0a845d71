namespace Farmstead.Saving;

/// <summary>A farm that has given way to another one and can be played again.</summary>
/// <param name="File">The farm's file in the player's data folder.</param>
/// <param name="Texts">By the keys of their records.</param>
public sealed record KeptFarm(string File, IReadOnlyDictionary<string, string> Texts);
