using System.IO.Compression;
using System.Net.Security;
using System.Security.Cryptography.X509Certificates;
using Grpc.Net.Client;
using Grpc.Net.Compression;

namespace Farmstead.Profile;

/// <summary>Makes the connection to the profile service, as safe as its settings ask for.</summary>
internal static class ProfileChannel
{
    private static readonly TimeSpan KeepAlive = TimeSpan.FromSeconds(30);

    private static readonly TimeSpan KeepAliveTimeout = TimeSpan.FromSeconds(10);

    public static GrpcChannel Create(ClientConfig config)
    {
        var address = AddressOf(config);
        return GrpcChannel.ForAddress(address, new GrpcChannelOptions
        {
            HttpHandler = new SocketsHttpHandler
            {
                KeepAlivePingDelay = KeepAlive,
                KeepAlivePingTimeout = KeepAliveTimeout,
                KeepAlivePingPolicy = HttpKeepAlivePingPolicy.Always,
                SslOptions = config.UseSslConnection ? CredentialsOf(config) : new SslClientAuthenticationOptions(),
            },
            CompressionProviders = [new GzipCompressionProvider(CompressionLevel.Fastest)],
            DisposeHttpClient = true,
        });
    }

    /// <summary>
    /// The address of the profile service. Player's secrets never travel in the clear: without encryption only this machine is
    /// called.
    /// </summary>
    private static Uri AddressOf(ClientConfig config)
    {
        var start = config.Url.IndexOf(Uri.SchemeDelimiter, StringComparison.Ordinal);
        var host = start < 0 ? config.Url : config.Url[(start + Uri.SchemeDelimiter.Length)..];
        var address = new Uri($"{(config.UseSslConnection ? Uri.UriSchemeHttps : Uri.UriSchemeHttp)}{Uri.SchemeDelimiter}{host}");
        if (!config.UseSslConnection && !address.IsLoopback)
            throw new InvalidOperationException($"{address.Host} is another machine: set useSslConnection to call it.");
        return address;
    }

    /// <summary>
    /// Chooses which server certificates to trust. A client that shows a certificate is part of a closed circle with a root of
    /// its own; all others trust the machine's roots.
    /// </summary>
    private static SslClientAuthenticationOptions CredentialsOf(ClientConfig config)
    {
        if (config.Certificate.Length == 0) return new SslClientAuthenticationOptions();
        var chain = new X509Certificate2Collection();
        chain.ImportFromPem(config.Certificate);
        var policy =
            new X509ChainPolicy { TrustMode = X509ChainTrustMode.CustomRootTrust, RevocationMode = X509RevocationMode.NoCheck };
        policy.CustomTrustStore.ImportFromPem(config.RootCertificate);
        return new SslClientAuthenticationOptions
        {
            CertificateChainPolicy = policy,
            ClientCertificateContext = SslStreamCertificateContext.Create(ReadOwn(config), chain, offline: true),
        };
    }

    /// <summary>
    /// Reads the certificate by which the profile service knows this game. Some systems only take a key that has been stored
    /// once.
    /// </summary>
    private static X509Certificate2 ReadOwn(ClientConfig config)
    {
        using var read = X509Certificate2.CreateFromPem(config.Certificate, config.CertificateKey);
        return X509CertificateLoader.LoadPkcs12(read.Export(X509ContentType.Pkcs12), null);
    }
}
