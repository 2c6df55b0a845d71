using System.Text;
using Farmstead.Profile.Protocol;
using Farmstead.Profile.Protocol.Lm;
using Grpc.Core;

namespace Farmstead.Profile;

/// <summary>
/// Gives the player a profile at the publisher's service, and takes it away again. Nobody waits for it to play.
/// </summary>
public sealed class UserProfileService
{
    private const string Tag = "[UserProfileService]";

    private const string SecretHeader = "rpc-secret-id";

    private const string VersionHeader = "rpc-client-ver";

    private readonly IProfileProvider _profile;
    private readonly GrpcServicesProvider _services;
    private readonly IReadOnlyList<ISocialPlatform> _platforms;
    private Signal<InitializationStatus>? _pending;
    private (string Secret, Metadata Headers)? _kept;

    public UserProfileService(ClientConfig config, IProfileProvider? profile = null, GrpcServicesProvider? services = null,
        IEnumerable<ISocialPlatform>? platforms = null)
    {
        Defaults.UserProfile ??= this;
        _profile = Defaults.ResolveOrBindProfileProvider(profile);
        _services = Defaults.ResolveOrBindServicesProvider(config, services);
        _platforms = [.. platforms ?? []];
        Application.Quitting += OnQuitting;
        NetworkReachabilityHandler.Instance.NetworkReachabilityStatusChanged += OnNetworkStatusChanged;
    }

    public UserProfileService(IClientConfigProvider config, IProfileProvider? profile = null,
        GrpcServicesProvider? services = null, IEnumerable<ISocialPlatform>? platforms = null)
        : this(config.GetConfig(), profile, services, platforms) { }

    /// <summary>
    /// Whether a refusal of the profile service is an ordinary error in the log; otherwise it is reported with its place in the
    /// code.
    /// </summary>
    public bool LogRpcExceptionsAsErrors { get; set; } = true;

    /// <summary>Whether the profile service was reached and the player has a profile there.</summary>
    public bool IsInitialized { get; private set; }

    /// <summary>The id of the player's profile; empty before the first one was created.</summary>
    public string UserProfileId => _profile.Id;

    /// <summary>The headers that identify this player in a call to the profile service.</summary>
    public Metadata Metadata
    {
        get
        {
            var secret = _profile.SecretKey;
            var version = new Metadata.Entry(VersionHeader, GetType().Assembly.GetName().Version!.ToString(3));
            if (secret.Length == 0) return [version];
            // The profile that follows a deleted one has another secret, which the service must be sent.
            if (_kept is not { } kept || kept.Secret != secret)
                _kept = kept = (secret, [new Metadata.Entry(SecretHeader, secret), version]);
            return kept.Headers;
        }
    }

    /// <summary>
    /// Connects to the profile service, and creates a profile when there is none. Whoever asks meanwhile gets the same answer.
    /// It never throws.
    /// </summary>
    public async Task<InitializationStatus> Initialize()
    {
        if (_pending is not null) return await _pending;
        if (IsInitialized) return new InitializationStatus { IsSuccess = true };
        Log.Info($"{Tag} Start initialization");
        var pending = _pending = new Signal<InitializationStatus>();
        InitializationStatus status;
        try
        {
            status = await ConnectAndCreate();
        }
        catch (Exception exception)
        {
            Log.Warning($"{Tag} {_services.Channel.Target} cannot be used: {exception.Message}");
            status = new InitializationStatus { IsError = true, Exception = exception };
        }
        IsInitialized = status.IsSuccess;
        _pending = null;
        pending.Set(status);
        return status;
    }

    /// <summary>
    /// Deletes the player's profile; false when the service did not agree, and everything then stays as it was.
    /// </summary>
    public async Task<bool> DeleteAccount()
    {
        try
        {
            var client = _services.GetServiceClient<LmProfileService.LmProfileServiceClient>();
            await GrpcServicesProvider.Ask(end =>
                client.DeleteAccountAsync(new DtoDeleteAccount.Types.Request(), Metadata, cancellationToken: end).ResponseAsync);
            _profile.SecretKey = "";
            _profile.Id = "";
            IsInitialized = false;
            Log.Info($"{Tag} Successfully deleted account");
            return true;
        }
        catch (Exception exception)
        {
            Report(exception);
            return false;
        }
    }

    private async Task<InitializationStatus> ConnectAndCreate()
    {
        await _services.ConnectChannel();
        if (_profile.SecretKey.Length > 0 && _profile.Id.Length > 0)
        {
            Log.Info($"{Tag} Successfully initialize. profileId={_profile.Id}");
            return new InitializationStatus { IsSuccess = true };
        }
        if (NetworkReachabilityHandler.Instance.NetworkStatus == NetworkReachability.NotReachable)
        {
            Log.Error($"{Tag} No connection");
            return new InitializationStatus { IsError = true, IsConnectionError = true };
        }
        var identities = CollectIdentities();
        if (await GetOrCreateProfile(identities)) return new InitializationStatus { IsSuccess = true, WasAccountCreated = true };
        Log.Error(identities.Aggregate(new StringBuilder($"{Tag}Login attempt failed. Identities:"), static (text, identity) =>
            text.Append(identity.PlatformName).Append(" - ").Append(identity.Uid).AppendLine()).ToString());
        return new InitializationStatus { IsError = true };
    }

    /// <summary>
    /// The player's identities for the profile service: on this machine first, then wherever else the player is known.
    /// </summary>
    private List<DtoIdentity> CollectIdentities()
    {
        List<DtoIdentity> identities =
            [new() { PlatformName = DtoIdentity.Types.Platform.Device, Uid = Ambient.Platform.DeviceId }];
        foreach (var platform in _platforms)
            if (platform.TryGetId(out var id))
                identities.Add(new DtoIdentity { PlatformName = (DtoIdentity.Types.Platform)platform.GetPlatform(), Uid = id });
        return identities;
    }

    private async Task<bool> GetOrCreateProfile(List<DtoIdentity> identities)
    {
        try
        {
            var client = _services.GetServiceClient<ProfileCreateService.ProfileCreateServiceClient>();
            var created = await GrpcServicesProvider.Ask(end => client.CreateProfileAsync(
                new DtoCreateProfileRequest { Identities = { identities } }, cancellationToken: end).ResponseAsync);
            var (secret, id) = (created.SecretKey, created.Profile?.Id ?? "");
            // The headers of a call to the profile service can carry only these characters, and a player who cannot send the
            // secret back can never be deleted.
            if (secret.Length == 0 || !secret.All(static letter => letter is > ' ' and <= '~'))
                throw new InvalidDataException("The service answered with a secret that cannot be sent back.");
            if (id.Length == 0 || id.Contains(secret, StringComparison.Ordinal))
                throw new InvalidDataException("The service answered without a profile.");
            _profile.SecretKey = secret;
            _profile.Id = id;
            Log.Info($"{Tag} The profile {_profile.Id} was created.");
            return true;
        }
        catch (Exception exception)
        {
            Report(exception);
            return false;
        }
    }

    /// <summary>
    /// Logs only the kind of the profile service's refusal: what a service writes may repeat the player's secret.
    /// </summary>
    private void Report(Exception exception)
    {
        if (exception is not RpcException refusal) Log.Error(exception, Tag);
        else if (LogRpcExceptionsAsErrors) Log.Error($"{Tag} The service refused: {refusal.StatusCode}");
        else Log.Error($"{Tag} The service refused: {refusal.StatusCode}\n{refusal.StackTrace}");
    }

    private void OnNetworkStatusChanged(NetworkReachability reachability)
    {
        if (reachability != NetworkReachability.NotReachable) Initialize().Forget();
    }

    private void OnQuitting()
    {
        Application.Quitting -= OnQuitting;
        NetworkReachabilityHandler.Instance.NetworkReachabilityStatusChanged -= OnNetworkStatusChanged;
    }
}
