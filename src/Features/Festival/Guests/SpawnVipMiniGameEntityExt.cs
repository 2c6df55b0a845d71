using Farmstead.Core;
using Farmstead.Levels;

namespace Farmstead.Festival;

public sealed class SpawnVipMiniGameSaveData
{
    /// <summary>The first guest of this festival has been waited for.</summary>
    public bool HasFirstSpawnDelayRolled { get; set; }
}

/// <summary>Lets guests of honour come while the festival runs. Whoever has been called is served to the end.</summary>
public sealed class SpawnVipMiniGameEntityExt(SpawnVipMiniGameConfigExt configExt) : FestivalEntityAddLevelExt
{
    /// <summary>Until the part in the level ends.</summary>
    private readonly FollowPhase _levelTime = new();

    public SpawnVipMiniGameConfigExt ConfigExt => configExt;

    public SpawnVipMiniGameSaveData SaveData { get; private set; } = null!;

    protected override void CreateImpl()
    {
        base.CreateImpl();
        SaveData = Entity.Manager.SaveData.SpawnVipMiniGameSaves.ExtractValue(Entity.Id);
    }

    protected override void InitializeImpl()
    {
        // First: the part in the level begins with it.
        this.Hear(Entity.ActivateExt.IsActive, BeginAnew);
        base.InitializeImpl();
    }

    protected override LocalLevelExt CreateLevelExt()
    {
        var ext = new SpawnVipMiniGameLevelExt(this);
        _levelTime.Follow(ext.CanFinish, canFinish => CanRemoveActiveExt.Value = canFinish);
        return ext;
    }

    protected override void DisposeLevelImpl()
    {
        _levelTime.StopFollowing();
        base.DisposeLevelImpl();
    }

    private void BeginAnew() => SaveData.HasFirstSpawnDelayRolled = false;
}
