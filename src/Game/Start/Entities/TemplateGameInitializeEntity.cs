using Farmstead.Core;
using Farmstead.Services;

namespace Farmstead.Start;

/// <summary>Where the services of a template are looked for.</summary>
public enum InitializeEntitySearchType
{
    /// <summary>The template brings no services: its object only stays in the game through all scenes.</summary>
    None = 0,

    /// <summary>A service of the game is looked for only on the root object of the template.</summary>
    Root = 1,

    /// <summary>
    /// All services are looked for on the template's root object and below it, which then stay through all scenes.
    /// </summary>
    Child = 2,
}

/// <summary>A service that does more work before the next one of its template is made.</summary>
public interface ILoadableInitializeEntity
{
    Task LoadInitEntity();
}

/// <summary>Makes the game's services that are components of a template's objects.</summary>
public abstract class TemplateGameInitializeEntityBase : GameInitializeEntityBase
{
    [Authored] private InitializeEntitySearchType _initializeEntitySearchType = InitializeEntitySearchType.Root;

    protected async Task LoadTemplate(SceneObject template)
    {
        var instance = template.Instantiate();
        if (_initializeEntitySearchType != InitializeEntitySearchType.Root) instance.KeepThroughScenes();
        if (_initializeEntitySearchType == InitializeEntitySearchType.None) return;

        if (_initializeEntitySearchType == InitializeEntitySearchType.Root)
        {
            if (instance.Get<IGameInitializeEntity>() is { } service) await Create(service);
            else Log.Error($"Prefab {template.Name} should have component which nested from IGameInitializeEntity");
            return;
        }
        var services = instance.GetBelow<IGameInitializeEntity>();
        if (services.Count == 0) Log.Error($"In prefab {template.Name} not found any IGameInitializeEntity");
        foreach (var service in services) await Create(service);
    }

    private static async Task Create(IGameInitializeEntity service)
    {
        service.CreateInitializeEntity();
        if (service is ILoadableInitializeEntity loadable) await loadable.LoadInitEntity();
    }
}

/// <summary>
/// Makes the services that stand in an object template, when the game starts. The template is always in memory.
/// </summary>
public sealed class TemplateGameInitializeEntity : TemplateGameInitializeEntityBase
{
    [Authored] private SceneObject? _template;

    public override string LoadingInfo => _template?.Name ?? Name;

    protected override Task Load() => _template is null
        ? throw new InvalidOperationException($"{Name} has no template.")
        : LoadTemplate(_template);
}

/// <summary>Loads an object template at the start of the game, and brings up the services that lie on it.</summary>
public sealed class AssetGameInitializeEntity : TemplateGameInitializeEntityBase
{
    [Authored] private ResourceAssetLink _asset = new();

    public override string LoadingInfo => _asset.Name;

    protected override async Task Load()
    {
        if (_asset.IsEmpty)
        {
            Log.Error($"Asset is empty in {Name}");
            return;
        }
        await _asset.LoadAsyncTask();
        if (_asset.GetLoadedAssetAs<SceneObject>() is { } template) await LoadTemplate(template);
    }
}

/// <summary>A service that only waits, to see how a long start looks.</summary>
public sealed class DummyGameInitializeEntity : GameInitializeEntityBase
{
    /// <summary>Milliseconds of real time that the pretended work at the start of the game takes.</summary>
    [Authored] private int _dummyDelay = -1;

    protected override Task Load() => _dummyDelay > 0 ? Clock.Delay(_dummyDelay) : Task.CompletedTask;
}
