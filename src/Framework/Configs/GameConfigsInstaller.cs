namespace Farmstead.Configs;

/// <summary>Registers a list of configs as soon as its own object exists.</summary>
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
