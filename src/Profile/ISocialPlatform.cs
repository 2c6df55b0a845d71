namespace Farmstead.Profile;

/// <summary>Platforms that know a player, with the numbers by which the profile service calls them.</summary>
public enum Platform
{
    NotSet = 0,
    Device = 1,
    GooglePlay = 2,
    AppleId = 3,
    AppleGameCenter = 4,
    Facebook = 5,
    Telegram = 6,
}

/// <summary>Another platform where the player is known, offered when a profile is created.</summary>
public interface ISocialPlatform
{
    /// <summary>Finds the player's id on the platform; false when the player is not signed in there.</summary>
    bool TryGetId(out string id);

    Platform GetPlatform();
}
