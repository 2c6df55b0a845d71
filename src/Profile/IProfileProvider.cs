using Farmstead.Outside;

namespace Farmstead.Profile;

/// <summary>Keeps what identifies the player to the profile service. Empty texts mean that there is no profile.</summary>
public interface IProfileProvider
{
    /// <summary>The secret that proves the player: whoever knows it is this player.</summary>
    string SecretKey { get; set; }

    string Id { get; set; }
}

/// <summary>Keeps the player's profile id and its secret with the preferences, the secret encrypted.</summary>
public sealed class PrefsProfileProvider : IProfileProvider
{
    public const string SecretKeyPref = "korvel_backend_secret_key";

    public const string IdPref = "korvel_backend_id";

    private string _secretKey = SecretPreferences.Get(SecretKeyPref);
    private string _id = Preferences.GetText(IdPref);

    public PrefsProfileProvider() => Defaults.ProfileProvider ??= this;

    public string SecretKey
    {
        get => _secretKey;
        set => SecretPreferences.Set(SecretKeyPref, _secretKey = value);
    }

    public string Id
    {
        get => _id;
        set => Preferences.Set(IdPref, _id = value);
    }
}
