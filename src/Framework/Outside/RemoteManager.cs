using System.Text.Json;
using Farmstead.Core;
using Farmstead.Services;

namespace Farmstead.Outside;

/// <summary>Fetches small documents, each once in a run, however many ask for it.</summary>
public sealed class RemoteManager : Singleton<RemoteManager>
{
    private readonly Dictionary<Uri, Task<string>> _texts = [];

    /// <summary>
    /// The text of a document on the web, such as the terms; empty when there is none. Without a network it is asked for again
    /// later.
    /// </summary>
    public Task<string> GetRemoteInfo(Uri address)
    {
        if (_texts.TryGetValue(address, out var asked)) return asked;
        return OutsideServices.Current.Network.IsReachable ? _texts[address] = Download(address) : Task.FromResult("");
    }

    private static async Task<string> Download(Uri address) => (await OutsideServices.Current.Web.Get(address)).Text;
}

/// <summary>Something that a publisher can change for all players without a new version of the game.</summary>
public abstract class RemoteSettingsBase<T> : ConfigAsset where T : new()
{
    /// <summary>Names the part of the publisher's service settings that holds the address of this document.</summary>
    [Authored] private string _service = "";

    /// <summary>
    /// The value of this setting until the publisher's document with the true one is loaded; left out, an empty one.
    /// </summary>
    [Authored] private MultiPlatformInfo<T> _defaultValue = new();

    public Uri? Address => ServiceSettings.Get<RemoteAddress>(_service)?.Url;

    public T DefaultValue => _defaultValue.Value ?? new T();
}

/// <summary>The web address of a document that a publisher can change.</summary>
public sealed record RemoteAddress(Uri? Url);

/// <summary>The country where the player is.</summary>
[Authored]
public sealed class GeoDataInfo
{
    public string Country { get; set; } = "";

    public override string ToString() => $"Country: {Country}";
}

/// <summary>Says where to ask in which country the player is.</summary>
public sealed class LocationRemoteSettings : RemoteSettingsBase<GeoDataInfo>;

public static class RemoteUtils
{
    private static readonly JsonSerializerOptions Lenient = new() { PropertyNameCaseInsensitive = true };

    /// <summary>
    /// The settings that the publisher keeps at a web address, or the default when they say nothing that can be read.
    /// </summary>
    public static async Task<T> GetRemoteInfo<T>(RemoteSettingsBase<T> settings) where T : new()
    {
        var text = settings.Address is { } address ? await RemoteManager.Instance.GetRemoteInfo(address) : "";
        if (text.Length == 0) return settings.DefaultValue;
        try
        {
            return JsonSerializer.Deserialize<T>(text, Lenient) ?? settings.DefaultValue;
        }
        catch (JsonException)
        {
            return settings.DefaultValue;
        }
    }
}
