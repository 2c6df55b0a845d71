/*
 * Runs the profile client against a real gRPC server on this machine, and against settings that
 * lead nowhere. A TestHost provides the game with its disk and its clock. Start makes a client for
 * a ProfileServer, and Await runs frames until a call has ended; tests of time limits step the
 * clock forward themselves. The server numbers players by the calls it has received, which fixes
 * ids such as player2. Tests that read the log put a LogLines sink in place and take it out again.
 */
using System.Collections.Concurrent;
using System.Globalization;
using System.Net;
using System.Security.Cryptography;
using System.Security.Cryptography.X509Certificates;
using System.Text;
using Farmstead.Outside;
using Serilog;
using Serilog.Core;
using Serilog.Events;
using Log = Farmstead.Engine.Log;

namespace Farmstead.Profile.Tests;

[Collection(RunningGame.Name)]
public sealed class ProfileClientTests
{
    [Fact]
    public void ProfilesAreCreatedUsedDeletedAndCreatedAnew()
    {
        using var server = new ProfileServer();
        var disk = new MemoryDisk();
        var lines = new LogLines();
        Log.WriteTo(new LoggerConfiguration().WriteTo.Sink(lines).CreateLogger());
        string version;
        using (var game = new TestHost(disk: disk))
        {
            var client = Start(server);
            // Both calls start before either is awaited and must share one creation: the server's
            // list of calls below has no second one.
            var (first, second) = (client.Initialize(), client.Initialize());
            Assert.Equal((true, true), (Await(game, first).WasAccountCreated, Await(game, second).WasAccountCreated));
            Assert.Equal("player1", client.UserProfileId);
            version = client.Metadata.Single(header => header.Key == "rpc-client-ver").Value;
        }
        // The second game starts from what the first one left on the disk. Its first Initialize
        // succeeds without a creation and without a call to the server.
        disk = disk.Restart();
        using (var game = new TestHost(disk: disk))
        {
            var client = Start(server);
            Assert.Equal(new InitializationStatus { IsSuccess = true }, Await(game, client.Initialize()));
            Assert.True(Await(game, client.DeleteAccount()));
            Assert.Equal("", client.UserProfileId);
            Assert.True(Await(game, client.Initialize()).WasAccountCreated);
            // Whoever is known already need not connect again.
            var again = client.Initialize();
            Assert.True(again.IsCompletedSuccessfully);
            Assert.Equal(new InitializationStatus { IsSuccess = true }, Await(game, again));
            Assert.True(Await(game, client.DeleteAccount()));
        }
        // Calls 1 and 3 create, 2 and 4 delete, so the second player owns secret3. A creation
        // shows no rpc headers, as there is no secret yet.
        Assert.Equal(
            [
                "gzip",
                $"gzip rpc-secret-id=secret1 rpc-client-ver={version}",
                "gzip",
                $"gzip rpc-secret-id=secret3 rpc-client-ver={version}",
            ],
            server.Headers);
        Assert.All(server.Identities, identity => Assert.Equal("none", identity.Uid));
        Log.WriteTo(Logger.None);
        Assert.Contains(lines.Texts, static line => line.Contains("player1", StringComparison.Ordinal));
        // That player1 was found shows that the log was being caught; only then does the absence
        // of secret1 mean something.
        Assert.DoesNotContain(lines.Texts.Concat(disk.List().Select(name => Encoding.UTF8.GetString(disk.Read(name)!))), static text => text.Contains("secret1", StringComparison.Ordinal));
    }

    [Fact]
    public void ARefusalChangesNothing()
    {
        using var server = new ProfileServer { Refuses = true };
        using var game = new TestHost(disk: new MemoryDisk());
        var client = Start(server);
        Assert.Equal(new InitializationStatus { IsError = true }, Await(game, client.Initialize()));
        server.Refuses = false;
        Assert.True(Await(game, client.Initialize()).IsSuccess);
        server.Refuses = true;
        Assert.False(Await(game, client.DeleteAccount()));
        // The refused first call was counted too, hence player2. A failed deletion must keep the
        // id, as the profile still exists.
        Assert.Equal("player2", client.UserProfileId);
        var errors = game.TakeErrors();
        Assert.Equal(3, errors.Length);
        // The server repeats the caller's headers in its refusal, secret included, so an error
        // that copied that text would show it.
        Assert.DoesNotContain(errors, static error => error.Contains("secret2", StringComparison.Ordinal));
    }

    /// <summary>Whoever had such a profile could never delete it.</summary>
    [Fact]
    public void ASecretThatCannotBeSentBackIsRefused()
    {
        using var server = new ProfileServer { Secret = "schlüssel" };
        using var game = new TestHost(disk: new MemoryDisk());
        var client = Start(server);
        // The secret would go back to the server in a gRPC header, whose plain values must be
        // ASCII, and the ü is not. So the client has to refuse it on arrival.
        Assert.True(Await(game, client.Initialize()).IsError);
        Assert.Equal("", client.UserProfileId);
        Assert.DoesNotContain(game.TakeErrors(), static error => error.Contains("schlüssel", StringComparison.Ordinal));
    }

    [Fact]
    public void ADeletionThatIsNeverAnsweredEndsAfterTenSeconds()
    {
        using var server = new ProfileServer();
        using var game = new TestHost(disk: new MemoryDisk());
        var client = Start(server);
        Assert.True(Await(game, client.Initialize()).IsSuccess);
        server.IsSilent = true;
        var deleting = client.DeleteAccount();
        // Still open after 99 frames and ended after 101: the limit runs on the game's clock,
        // which Await does not move.
        game.Step(99);
        Assert.False(deleting.IsCompleted);
        game.Step(2);
        Assert.False(Await(game, deleting));
        Assert.Equal("player1", client.UserProfileId);
        Assert.Single(game.TakeErrors());
    }

    [Fact]
    public void NobodyWaitsForAServiceThatDoesNotAnswerButTheLogNamesIt()
    {
        var lines = new LogLines();
        Log.WriteTo(new LoggerConfiguration().WriteTo.Sink(lines).CreateLogger());
        using var game = new TestHost(disk: new MemoryDisk());
        var run = new UserProfileService(new ClientConfig { Url = "127.0.0.1:1" }).Initialize();
        // Moves the game's clock past the client's limit. The failure then comes back inside the
        // status, not as a thrown exception.
        game.Step(200);
        Assert.IsType<TimeoutException>(Await(game, run).Exception);
        Log.WriteTo(Logger.None);
        Assert.Contains(lines.Texts, static line => line.Contains("127.0.0.1:1", StringComparison.Ordinal));
    }

    /// <summary>
    /// One root signs the certificates of both sides, and the server's address says localhost in
    /// both cases. Only the name in the server's certificate differs, so that alone must make the
    /// second case fail.
    /// </summary>
    [Theory]
    [InlineData("localhost", true)]
    [InlineData("somewhere.else", false)]
    public void OnlyTheRightServerIsTrusted(string name, bool isTrusted)
    {
        using var root = MakeCertificate("root", null);
        using var own = MakeCertificate("player", root);
        using var shown = MakeCertificate(name, root);
        using var server = new ProfileServer(shown);
        var disk = new MemoryDisk();
        using var game = new TestHost(disk: disk);
        Write("root.pem", root.ExportCertificatePem());
        Write("own.pem", own.ExportCertificatePem());
        Write("own.key", own.GetRSAPrivateKey()!.ExportPkcs8PrivateKeyPem());
        Write(ServiceSettings.File, $$"""
            { "profile": { "release": { "url": "{{server.Address}}", "useSslConnection": true, "rootCertificate": "root.pem", "certificate": "own.pem", "certificateKey": "own.key" } } }
            """);
        var run = new UserProfileService(ClientConfigProvider.Find()!).Initialize();
        if (!isTrusted)
        {
            // First the handshake gets real time while the game's clock stands still, then game
            // time passes for the limit to run out.
            for (var i = 0; i < 50; i++)
            {
                game.Step(delta: 0);
                Thread.Yield();
            }
            game.Step(200);
        }
        Assert.Equal(isTrusted, Await(game, run).IsSuccess);
        // Whether it is the connection or the first call that finds out is a matter of time.
        Assert.True(!isTrusted || game.TakeErrors().Length == 0);
        game.TakeErrors();

        void Write(string file, string text) => disk.Replace(file, Encoding.UTF8.GetBytes(text));
    }

    [Fact]
    public void OtherMachinesAreOnlyCalledEncrypted()
    {
        using var game = new TestHost(disk: new MemoryDisk());
        // Refused in the constructor, before a call is made. Start shows that this machine itself
        // may be called in the clear.
        Assert.Throws<InvalidOperationException>(() => new UserProfileService(new ClientConfig { Url = "http://example.org:50051" }));
        // No settings file on the disk means no service, not an error.
        Assert.Null(ClientConfigProvider.Find());
    }

    [Fact]
    public void WhoTriesTheGameOutBecomesNoPlayerOfThePublisher()
    {
        var disk = new MemoryDisk();
        disk.Replace(ServiceSettings.File, """{ "profile": { "release": { "url": "a:1" } } }"""u8);
        // With only a release entry, a development run gets null and does not fall back to the
        // release server.
        using (new TestHost(disk: disk))
            Assert.Equal(("a:1", true), (ClientConfigProvider.Find()!.GetConfig().Url, ClientConfigProvider.Find(isDevelopment: true) is null));
        disk.Replace(ServiceSettings.File, """{ "profile": { "release": { "url": "a:1" }, "development": { "url": "b:1" } } }"""u8);
        using (new TestHost(disk: disk))
            Assert.Equal("b:1", ClientConfigProvider.Find(isDevelopment: true)!.GetConfig().Url);
    }

    private sealed class LogLines : ILogEventSink
    {
        /// <summary>
        /// Log lines may come from other threads than the test's, hence the concurrent queue.
        /// </summary>
        public ConcurrentQueue<string> Texts { get; } = [];

        public void Emit(LogEvent logEvent) => Texts.Enqueue(logEvent.RenderMessage(CultureInfo.InvariantCulture));
    }

    private static UserProfileService Start(ProfileServer server) => new(new ClientConfig { Url = server.Address });

    /// <summary>The service answers in real time: frames go on while the game's own clock stands still.</summary>
    private static T Await<T>(TestHost game, Task<T> task)
    {
        // Only for tasks that can end without game time: with a delta of 0, no limit on the game's
        // clock runs out here.
        while (!task.IsCompleted)
        {
            game.Step(delta: 0);
            Thread.Yield();
        }
        return task.Result;
    }

    private static X509Certificate2 MakeCertificate(string name, X509Certificate2? issuer)
    {
        using var key = RSA.Create(2048);
        var request = new CertificateRequest($"CN={name}", key, HashAlgorithmName.SHA256, RSASignaturePadding.Pkcs1);
        // Root and issued certificates share one period, as Create rejects one that reaches beyond
        // the issuer's.
        var (from, to) = (DateTimeOffset.UnixEpoch, DateTimeOffset.UnixEpoch.AddYears(100));
        if (issuer is null)
        {
            // Marks the root as an authority; without this, the chain of what it signs would not
            // be valid.
            request.CertificateExtensions.Add(new X509BasicConstraintsExtension(true, false, 0, true));
            return request.CreateSelfSigned(from, to);
        }
        var names = new SubjectAlternativeNameBuilder();
        names.AddDnsName(name);
        if (name == "localhost") names.AddIpAddress(IPAddress.Loopback);
        request.CertificateExtensions.Add(names.Build());
        // The serial number is taken from the name, which differs between the two certificates of
        // one root. Create returns no private key, so the key is joined on afterwards.
        using var signed = request.Create(issuer, from, to, Encoding.UTF8.GetBytes(name));
        using var whole = signed.CopyWithPrivateKey(key);
        // Loaded afresh from its own export, the result survives the disposal of the key and the
        // two certificates above.
        return X509CertificateLoader.LoadPkcs12(whole.Export(X509ContentType.Pkcs12), null);
    }
}
