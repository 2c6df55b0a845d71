using Farmstead.Configs;
using Farmstead.Core;
using Farmstead.Levels;
using Farmstead.Saving;
using Farmstead.Services;

namespace Farmstead.Cards;

/// <summary>The pass that leads along the places: a step for each place that the player has reached.</summary>
public sealed class LevelBattlePass : Singleton<LevelBattlePass>
{
    public LevelPassConfig Config { get; private set; } = null!;

    public BattlePass Pass { get; private set; } = null!;

    public ChangeableValue<bool> IsNotification => Pass.IsNotification;

    public override void Initialize()
    {
        Config = GameConfigsProvider.Instance.GetConfig<LevelPassConfig>()!;
        Pass = new BattlePass(Config.Pass, StovanicSave.Instance.GetData<LevelPassSaveData>()!.BattlePass);
        var provider = Config.Location.Provider;
        provider.OnLevelCreated += GoOn;
        this.AtEnd(() => provider.OnLevelCreated -= GoOn);
        GoOn(provider.CurrentLevel);
    }

    protected override void DestroyImpl() => Pass.Dispose();

    /// <summary>
    /// Brings the pass forward to the level that the player is in; never back, also when an earlier level is played again.
    /// </summary>
    private void GoOn(CommonLevel? level)
    {
        var progress = Pass.SaveData.CurrentProgress;
        if (level?.LevelInfo is { } info && info.Number > progress.Value) progress.Value = info.Number;
    }
}
