namespace Farmstead.Configs;

/// <summary>Makes a list of configs known to the game as soon as the object exists that holds the list.</summary>
public sealed class GameConfigsInstaller : Component
{
    [Authored] private GameConfigsCatalog? _catalog;
    [Authored] private List<ConfigAsset> _configs = [];
    [Authored] private bool _replaceRegisteredConfigs;

    protected override void OnCreated()
    {
        if (_catalog is not null) GameConfigsProvider.Instance.RegisterConfigs(_catalog.Configs, _replaceRegisteredConfigs);
        if (_configs.Count > 0) GameConfigsProvider.Instance.RegisterConfigs(_configs, false);
    }
}
