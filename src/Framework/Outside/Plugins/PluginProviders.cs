using System.Diagnostics.CodeAnalysis;
using Farmstead.Configs;
using Farmstead.Services;

namespace Farmstead.Outside;

/// <summary>The outside services that the game works with, in the order in which they start.</summary>
public sealed class PluginProvidersConfig : ConfigAsset
{
    [Authored] public List<PluginProvidersDataImpl> Datas { get; private set; } = [];

    /// <summary>The settings of the first service of a kind.</summary>
    public bool TryGetData<T>([NotNullWhen(true)] out T? result) where T : PluginProvidersDataImpl =>
        (result = Datas.OfType<T>().FirstOrDefault()) is not null;
}

/// <summary>The settings of one outside service; their class says which service it is.</summary>
public abstract class PluginProvidersDataImpl
{
    [Authored] private List<ProviderDataExt> _exts = [];

    public abstract IPluginProvider NewProvider { get; }

    public T? GetExt<T>() where T : ProviderDataExt => _exts.OfType<T>().FirstOrDefault();
}

/// <summary>The settings that a kind of outside services has in common, such as a name and an icon.</summary>
public abstract class ProviderDataExt;

/// <summary>The game's side of an outside service.</summary>
public interface IPluginProvider
{
    void SetupProviderData(PluginProvidersDataImpl data);

    /// <summary>Starts an outside service, once the player has agreed.</summary>
    void InitializeProvider();
}

/// <summary>The base class of the game's side of every outside service.</summary>
public abstract class PluginProviderBase<T, TData> : Singleton<T>, IPluginProvider
    where T : PluginProviderBase<T, TData>, new() where TData : PluginProvidersDataImpl
{
    public TData Data { get; private set; } = null!;

    public void SetupProviderData(PluginProvidersDataImpl data)
    {
        Data = (TData)data;
        SetupImpl();
    }

    public void InitializeProvider() => InitializeWithDataImpl();

    /// <summary>Makes the objects through which the rest of the game uses this outside service.</summary>
    protected virtual void SetupImpl() { }

    /// <summary>Starts the outside service itself.</summary>
    protected virtual void InitializeWithDataImpl() { }
}

/// <summary>Brings up every outside service that content names. Whoever needs one looks for those that can do it.</summary>
public sealed class PluginsProviderManager : Singleton<PluginsProviderManager>
{
    private readonly List<IPluginProvider> _providers = [];

    public IReadOnlyList<IPluginProvider> Providers => _providers;

    public override void Initialize()
    {
        // A game without outside services needs no config for them.
        if (GameConfigsProvider.Instance.Configs.OfType<PluginProvidersConfig>().FirstOrDefault() is not { } config) return;
        foreach (var data in config.Datas)
        {
            var provider = data.NewProvider;
            provider.SetupProviderData(data);
            _providers.Add(provider);
        }
    }

    /// <summary>Starts the outside services, in order. The game goes on without one that fails.</summary>
    public void Load()
    {
        foreach (var provider in _providers) Listeners.Tell(provider.InitializeProvider, provider);
    }
}
