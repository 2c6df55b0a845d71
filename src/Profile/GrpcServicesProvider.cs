using Grpc.Core;
using Grpc.Core.Interceptors;
using Grpc.Net.Client;

namespace Farmstead.Profile;

/// <summary>The one connection to the profile service, and one client for each of its services.</summary>
public sealed class GrpcServicesProvider
{
    private static readonly TimeSpan Patience = TimeSpan.FromSeconds(10);

    private readonly Dictionary<Type, ClientBase> _clients = [];
    private readonly CallInvoker _calls;

    public GrpcServicesProvider(GrpcChannel channel)
    {
        Channel = channel;
        _calls = channel.Intercept(new Compression());
        Defaults.ServicesProvider ??= this;
    }

    public GrpcServicesProvider(ClientConfig config) : this(CreateChannel(config)) { }

    public GrpcServicesProvider(IClientConfigProvider provider) : this(provider.GetConfig()) { }

    public GrpcChannel Channel { get; }

    /// <summary>Makes a channel to the profile service, which connects to nothing yet.</summary>
    public static GrpcChannel CreateChannel(ClientConfig config) => ProfileChannel.Create(config);

    public T GetServiceClient<T>() where T : ClientBase<T>
    {
        if (!_clients.TryGetValue(typeof(T), out var client))
            _clients[typeof(T)] = client = (T)Activator.CreateInstance(typeof(T), _calls)!;
        return (T)client;
    }

    /// <summary>Connects to the profile service, and fails when it does not answer in time.</summary>
    public async Task ConnectChannel()
    {
        await Ask(async end =>
        {
            await Channel.ConnectAsync(end);
            return true;
        });
        Log.Info("[GRPC services provider] Channel connected");
    }

    /// <summary>Waits for an answer of the profile service, and gives up when none comes in time.</summary>
    public static async Task<T> Ask<T>(Func<CancellationToken, Task<T>> call)
    {
        using var end = new CancellationTokenSource();
        var answer = call(end.Token);
        var isAnswered = await Task.WhenAny(answer, Clock.Delay(Patience, end.Token)) == answer;
        await end.CancelAsync();
        if (isAnswered) return await answer;
        // An answer of the profile service that comes too late may fail when nobody asks any more.
        _ = answer.ContinueWith(static late => late.Exception, TaskScheduler.Default);
        throw new TimeoutException($"The profile service did not answer within {Patience.TotalSeconds} s.");
    }

    /// <summary>Asks for every request to the profile service to be sent compressed.</summary>
    private sealed class Compression : Interceptor
    {
        private const string EncodingHeader = "grpc-internal-encoding-request";

        public override AsyncUnaryCall<TResponse> AsyncUnaryCall<TRequest, TResponse>(TRequest request,
            ClientInterceptorContext<TRequest, TResponse> context,
            AsyncUnaryCallContinuation<TRequest, TResponse> continuation) =>
            continuation(request, Compress(context));

        public override TResponse BlockingUnaryCall<TRequest, TResponse>(TRequest request,
            ClientInterceptorContext<TRequest, TResponse> context,
            BlockingUnaryCallContinuation<TRequest, TResponse> continuation) =>
            continuation(request, Compress(context));

        // The headers of the call to the profile service are copied: the caller keeps its own for other calls.
        private static ClientInterceptorContext<TRequest, TResponse> Compress<TRequest, TResponse>(
            ClientInterceptorContext<TRequest, TResponse> context)
            where TRequest : class where TResponse : class
        {
            Metadata headers = [.. context.Options.Headers ?? [], new Metadata.Entry(EncodingHeader, "gzip")];
            return new ClientInterceptorContext<TRequest, TResponse>(
                context.Method, context.Host, context.Options.WithHeaders(headers));
        }
    }
}
