using Farmstead.Outside;

namespace Farmstead.Profile;

/// <summary>
/// Makes the profile client when a publisher has set an endpoint. The player has agreed by then, and plays meanwhile.
/// </summary>
public static class ProfileStart
{
    public static void Begin()
    {
        OutsideServices.Current.ForgetElsewhere = Forget;
        if (Defaults.UserProfile is not null) return;
        try
        {
            if (ClientConfigProvider.Find() is { } config) new UserProfileService(config).Initialize().Forget();
        }
        catch (Exception exception)
        {
            // Wrong settings of the profile service cost the player a profile, but never stop the game.
            Log.Error(exception, "The profile service cannot be used");
        }
    }

    private static async Task Forget()
    {
        if (Defaults.UserProfile is { UserProfileId.Length: > 0 } profile && !await profile.DeleteAccount())
            throw new IOException("The profile service does not let the player go.");
    }
}
