/*
 * Hosts the profile service inside the test process, with Kestrel and gRPC. The constructor builds
 * and starts it, and Address then tells where it listens. By default gRPC makes Creation and
 * Accounts anew for each call, so what must last, the profiles and the record of calls, sits in
 * the one ProfileServer that both are given. Each call first goes through Note, which records it
 * and may refuse it; tests set Refuses, IsSilent and Secret to change the answers.
 */
using System.Net;
using System.Security.Cryptography.X509Certificates;
using Farmstead.Profile.Protocol;
using Farmstead.Profile.Protocol.Lm;
using Grpc.Core;
using Microsoft.AspNetCore.Builder;
using Microsoft.AspNetCore.Hosting;
using Microsoft.AspNetCore.Server.Kestrel.Core;
using Microsoft.AspNetCore.Server.Kestrel.Https;
using Microsoft.Extensions.DependencyInjection;
using Microsoft.Extensions.Logging;

namespace Farmstead.Profile.Tests;

/// <summary>A profile service on this machine, which knows its players by their secrets.</summary>
internal sealed class ProfileServer : IDisposable
{
    private readonly WebApplication _server;

    /// <param name="certificate">Shown to the client, which must show one as well. None talks in the clear.</param>
    public ProfileServer(X509Certificate2? certificate = null)
    {
        var builder = WebApplication.CreateSlimBuilder();
        builder.Logging.ClearProviders();
        // The slim builder leaves HTTPS out, and UseHttps below needs it.
        builder.WebHost.UseKestrelHttpsConfiguration();
        // Port 0 lets the system choose a free port, which Address reads back once the server
        // runs.
        builder.WebHost.ConfigureKestrel(kestrel => kestrel.Listen(IPAddress.Loopback, 0, listen =>
        {
            // gRPC needs HTTP/2, and without TLS there is no negotiation that could choose it.
            listen.Protocols = HttpProtocols.Http2;
            if (certificate is not null) listen.UseHttps(certificate, https =>
            {
                https.ClientCertificateMode = ClientCertificateMode.RequireCertificate;
                https.AllowAnyClientCertificate();
            });
        }));
        builder.Services.AddSingleton(this);
        builder.Services.AddGrpc();
        _server = builder.Build();
        _server.MapGrpcService<Creation>();
        _server.MapGrpcService<Accounts>();
        // Started on a pool thread, since a continuation bound to the caller's context could not
        // run while the caller waits.
        Task.Run(() => _server.StartAsync()).Wait();
    }

    /// <summary>Host and port; the name is the one in the certificate.</summary>
    public string Address => $"localhost:{new Uri(_server.Urls.Single()).Port}";

    public bool Refuses { get; set; }

    /// <summary>Whether the service takes every call and never answers.</summary>
    public bool IsSilent { get; set; }

    /// <summary>What the secrets of new players begin with.</summary>
    public string Secret { get; set; } = "secret";

    public List<DtoIdentity> Identities { get; } = [];

    /// <summary>What each call showed of its caller.</summary>
    public List<string> Headers { get; } = [];

    private Dictionary<string, string> Profiles { get; } = [];

    public void Dispose() => Task.Run(() => _server.DisposeAsync().AsTask()).Wait();

    private void Note(ServerCallContext call)
    {
        var known = call.RequestHeaders.Where(header => header.Key.StartsWith("rpc-", StringComparison.Ordinal)).Select(header => $"{header.Key}={header.Value}");
        // Recorded before the refusal, so a refused call moves the numbering on as well. A
        // deletion's line begins like "gzip rpc-secret-id=secret1".
        Headers.Add(string.Join(' ', [call.GetHttpContext().Request.Headers["grpc-encoding"].ToString(), .. known]));
        if (Refuses) throw new RpcException(new Status(StatusCode.Unavailable, $"closed for {string.Join(' ', known)}"));
    }

    private sealed class Creation(ProfileServer server) : ProfileCreateService.ProfileCreateServiceBase
    {
        public override Task<Protocol.DtoCreateProfileResponse> CreateProfile(DtoCreateProfileRequest request, ServerCallContext context)
        {
            server.Note(context);
            server.Identities.AddRange(request.Identities);
            // Note has just added this call, so the very first one yields secret1 and player1.
            var (secret, id) = ($"{server.Secret}{server.Headers.Count}", $"player{server.Headers.Count}");
            server.Profiles[secret] = id;
            return Task.FromResult(new Protocol.DtoCreateProfileResponse { SecretKey = secret, Profile = new DtoBaseProfile { Id = id } });
        }
    }

    private sealed class Accounts(ProfileServer server) : LmProfileService.LmProfileServiceBase
    {
        public override async Task<DtoDeleteAccount.Types.Response> DeleteAccount(DtoDeleteAccount.Types.Request request, ServerCallContext context)
        {
            server.Note(context);
            // Ends only when the call is cancelled, which throws, so the profile is not removed.
            if (server.IsSilent) await Task.Delay(Timeout.InfiniteTimeSpan, TimeProvider.System, context.CancellationToken);
            // Removing and checking are one step: a secret that is missing, unknown or already
            // used for a deletion is answered with Unauthenticated.
            if (!server.Profiles.Remove(context.RequestHeaders.GetValue("rpc-secret-id") ?? "")) throw new RpcException(new Status(StatusCode.Unauthenticated, "unknown"));
            return new DtoDeleteAccount.Types.Response();
        }
    }
}
