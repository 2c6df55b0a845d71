using Farmstead.Outside;

namespace Farmstead.Profile;

/// <summary>
/// Makes the profile client when a publisher has set an endpoint. The player has agreed by then, and plays meanwhile.
/// </summary>
public static class ProfileStart
{
    /// <param name="isTried">Whether somebody tries the game out, who must not become one of the publisher's players.</param>
    public static void Begin(bool isTried)
    {
        OutsideServices.Current.ForgetElsewhere = Forget;
        if (Defaults.UserProfile is not null) return;
        try
        {
            if (ClientConfigProvider.Find(isTried) is { } config) new UserProfileService(config).Initialize().Forget();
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
