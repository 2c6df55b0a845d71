namespace Farmstead.Profile;

/// <summary>
/// The profile client and its parts for everybody: the first of each kind that is made, unless another one is bound.
/// </summary>
public static class Defaults
{
    private static readonly PerHost<Slots> Bound = new();

    public static IProfileProvider? ProfileProvider
    {
        get => Bound.Value.Profile;
        set => Bound.Value.Profile = value;
    }

    public static GrpcServicesProvider? ServicesProvider
    {
        get => Bound.Value.Services;
        set => Bound.Value.Services = value;
    }

    /// <summary>The profile service; none as long as it is not set up.</summary>
    public static UserProfileService? UserProfile
    {
        get => Bound.Value.Client;
        set => Bound.Value.Client = value;
    }

    public static IProfileProvider ResolveOrBindProfileProvider(IProfileProvider? provider) =>
        ProfileProvider = provider ?? ProfileProvider ?? new PrefsProfileProvider();

    public static GrpcServicesProvider ResolveOrBindServicesProvider(ClientConfig config, GrpcServicesProvider? provider) =>
        ServicesProvider = provider ?? ServicesProvider ?? new GrpcServicesProvider(config);

    public static UserProfileService ResolveOrBindUserProfileService(ClientConfig config, UserProfileService? client) =>
        UserProfile = client ?? UserProfile ?? new UserProfileService(config);

    private sealed class Slots
    {
        public IProfileProvider? Profile { get; set; }

        public GrpcServicesProvider? Services { get; set; }

        public UserProfileService? Client { get; set; }
    }
}
