using System.Text;
using Farmstead.Outside;

namespace Farmstead.Profile;

/// <summary>
/// The address of the profile service, and how the service and this client trust each other. All certificates are PEM texts.
/// </summary>
public sealed record ClientConfig
{
    /// <summary>Host and port of the profile service, with or without a scheme.</summary>
    public string Url { get; init; } = "";

    /// <summary>
    /// Whether the connection to the profile service is encrypted. Without that, only this machine itself may be called.
    /// </summary>
    public bool UseSslConnection { get; init; }

    /// <summary>The certificate that verifies the server when this client shows a certificate of its own.</summary>
    public string RootCertificate { get; init; } = "";

    /// <summary>This client's certificate, followed by those between it and its root. Empty shows none.</summary>
    public string Certificate { get; init; } = "";

    public string CertificateKey { get; init; } = "";

    // Only the address: a record writes all its members by itself, so each log line that names the config would hold the
    // certificate's key.
    public override string ToString() => Url;
}

public interface IClientConfigProvider
{
    ClientConfig GetConfig();
}

/// <summary>
/// Reads the address of the profile service from the part "profile" of the service settings. Certificates are named there as
/// files beside the settings.
/// </summary>
public sealed class ClientConfigProvider : IClientConfigProvider
{
    public const string Service = "profile";

    private readonly Settings _settings;
    private readonly bool _isDevelopment;

    private ClientConfigProvider(Settings settings, bool isDevelopment) => (_settings, _isDevelopment) = (settings, isDevelopment);

    /// <summary>The settings of the profile service; none when no endpoint is set.</summary>
    /// <param name="isDevelopment">Looks for the endpoint on which the game is tried out.</param>
    public static ClientConfigProvider? Find(bool isDevelopment = false) =>
        ServiceSettings.Get<Settings>(Service) is { } settings
            && (isDevelopment ? settings.Development : settings.Release) is { Url.Length: > 0 }
            ? new ClientConfigProvider(settings, isDevelopment) : null;

    public ClientConfig GetConfig() => _isDevelopment ? GetDevelopmentConfig() : GetReleaseConfig();

    public ClientConfig GetReleaseConfig() => Read(_settings.Release);

    public ClientConfig GetDevelopmentConfig() => Read(_settings.Development);

    /// <summary>Reads the settings of the profile service; without encryption no certificate is read.</summary>
    private static ClientConfig Read(Endpoint endpoint) => !endpoint.UseSslConnection
        ? new ClientConfig { Url = endpoint.Url }
        : new ClientConfig
        {
            Url = endpoint.Url,
            UseSslConnection = true,
            RootCertificate = ReadText(endpoint.RootCertificate),
            Certificate = ReadText(endpoint.Certificate),
            CertificateKey = ReadText(endpoint.CertificateKey),
        };

    private static string ReadText(string file)
    {
        if (file.Length == 0) return "";
        var bytes = Disk.Read(file)
            ?? throw new FileNotFoundException(
                $"{ServiceSettings.File} names the certificate {file}, which does not lie beside it.");
        return Encoding.UTF8.GetString(bytes);
    }

    private sealed record Settings
    {
        public Endpoint Development { get; init; } = new();

        public Endpoint Release { get; init; } = new();
    }

    private sealed record Endpoint
    {
        public string Url { get; init; } = "";

        public bool UseSslConnection { get; init; }

        public string RootCertificate { get; init; } = "";

        public string Certificate { get; init; } = "";

        public string CertificateKey { get; init; } = "";
    }
}
